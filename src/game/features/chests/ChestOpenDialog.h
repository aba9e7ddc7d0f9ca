// The popup over a chest slot. It shows what the chest can hold, and a button that starts its unlock timer or opens
// it for cash.
#pragma once
#include "game/ui/dialogs/IDialog.h"
#include "runtime/core/Timers.h"
#include "runtime/display/Image.h"

class Button;
class ChestData;
class ChestPartsView;
class ChestSlotView;
class ChestValuePlate;
class ClockTimerView;
class DoubleTitlesButtonContent;
class XTextField;
struct ChestDropCounts;

/// The chest stands above a panel, called the window here. The origin is the bottom centre of the window.
/// ChestsView positions the popup and handles its result.
class ChestOpenDialog : public View, public IDialog {
public:
    /// Called when the button is pressed, with the slot and `forMoney`.
    using ResultCallback = Callback<ChestSlotView*, bool>;

    /// `forMoney` selects the button: true opens the chest at once for cash, false starts its unlock timer.
    /// `tailShiftX` is explained at reposition().
    ChestOpenDialog(
        ChestSlotView* chestSlotView, bool forMoney, ResultCallback resultCallback, int tailShiftX);
    ~ChestOpenDialog() override;

    ChestSlotView* chestSlotView() const { return chestSlotView_; }
    /// Sets the slot that is passed to the callback; the popup itself doesn't change.
    void setChestSlotView(ChestSlotView* slot);
    /// The width of the panel, in design pixels, before the popup is scaled.
    double backgroundWidth() const { return windowWidth_; }
    /// Returns the height of the fully opened popup, from the top of the chest to the bottom of the panel, in the
    /// parent's coordinates.
    double height() const override;
    /// Moves only the popup's tail, which points at the slot. `tailShiftX` is its distance to the right of the panel's
    /// centre, in the popup's coordinates.
    void reposition(int tailShiftX);

    double fadeStrength() const override { return 0.8; }
    bool fadeClosable() const override { return true; }
    /// Empty, because ChestsView positions the popup.
    std::string_view align() const override { return {}; }
    void close() override;

protected:
    void stageChanged(bool shown) override;

private:
    void createWindow();
    void createPlates(const ChestDropCounts& counts);
    void createButton();
    void arrangeButtonAndClock();
    void tweenShow();
    void refreshTimer();
    void onButton();
    bool hasCustomizerCards() const;

    Ref<ChestSlotView> chestSlotView_;
    Ref<ChestData> data_;
    bool forMoney_;
    ResultCallback resultCallback_;
    int windowWidth_;
    TimerId timer_ = 0;
    std::optional<std::int32_t> lastTimeoutValue_; // the remaining seconds last shown
    bool isHiding_ = false;
    double openHeight_ = 0;

    Ref<Image> window_, tail_, strip_;
    Ref<ChestPartsView> chest_;
    Ref<XTextField> title_;
    std::vector<Ref<ChestValuePlate>> plates_;
    Ref<DoubleTitlesButtonContent> buttonFace_;
    Ref<Button> button_;
    Ref<ClockTimerView> clock_;
};
