// The bar with the player's level, progress to the next level, and name.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class MultiCharsLabel;
class Quad;

/// When the bar is added to the stage, it shows the player's current XP. After that, the owner must call setNumValue()
/// or animateToValue() for each change.
class XpBar : public View {
public:
    /// The name's colour after an uncaught error, as a hint for developers.
    static constexpr Color ERROR_COLOR = 0xfede04;

    /// The callback runs when the player taps the bar.
    explicit XpBar(bool showUsername = true, Callback<> onTriggeredCallback = {});
    ~XpBar() override;

    /// The displayed XP.
    std::uint32_t numValue() const { return numValue_; }
    void setNumValue(double value);
    void animateToValue(std::uint32_t value, double duration = 1, double delay = 0);
    Rect getImageRect(const View* targetSpace) const { return boundsIn(targetSpace); }
    void highlightPlayerName(Color color);

protected:
    void stageChanged(bool shown) override;
    void touched(const Touches& touches) override;

private:
    void addName();
    void showProgress(double part);
    bool isNear(Point touch) const;

    Ref<Image> frame_, fill_;
    Ref<Quad> fillMask_; // in the fill's coordinates
    Ref<XTextField> levelLabel_;
    Ref<MultiCharsLabel> nameLabel_;
    Callback<> onTriggered_;
    std::uint32_t numValue_ = 0;
    ClockId countTween_ = 0;
    std::optional<double> pressX_; // in stage coordinates, while pressed
};
