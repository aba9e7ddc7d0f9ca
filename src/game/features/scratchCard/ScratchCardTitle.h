// The bar above the scratch card. It shows a tab for each of the two kinds of scratch card, 50X and 20X, or only the
// selected one if the other has no outcome table. If the player has bought bingo cards, it shows the time until the
// round starts instead.
#pragma once
#include "game/ui/effects/JumpWithHintHelper.h"
#include "game/ui/widgets/AlertSignView.h"
#include "runtime/controls/Button.h"

class ScratchCardTitle : public Control {
public:
    /// The left tab selects the 50X card. `onSwap` is called each time the player switches tabs.
    ScratchCardTitle(Callback<> onSwap, bool isLeftTabSelected);

    bool isLeftTabSelected() const { return isLeftTabSelected_; }
    View* leftTab() const { return left_.label; }
    View* rightTab() const { return right_.label; }
    Button* swapButton() const { return swapButton_; }
    void dispose() override;

protected:
    void initialize() override;
    void draw() override;

private:
    struct Tab {
        Ref<XTextField> label;
        Ref<AlertSignView> counter; // the number of free cards; hidden if 0
        Ref<JumpWithHintHelper> jump;
    };

    Tab addTab(bool isLeft);
    const Tab& selectedTab() const { return isLeftTabSelected_ ? left_ : right_; }
    void addSwapButton();
    void update();
    void showTabs();
    void showClock(const std::string& title, const std::string& time);
    void writeTabs();
    void layOutTabs();
    void layOutClock();
    void spinArrow(double delay);
    void swap();

    Callback<> onSwap_;
    bool isLeftTabSelected_;
    Ref<XTextField> title_, timer_;
    Tab left_, right_;
    Ref<Button> swapButton_;
    Ref<View> arrow_; // the swap button's icon, which spins every few seconds
    ClockId spin_ = 0;
};
