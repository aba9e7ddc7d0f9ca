// The player's level, how far he has come to the next one, and his name.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class MultiCharsLabel;
class Quad;

/// Shows the player's experience whenever it comes onto the stage; what happens later is for its owner to show.
class XpBar : public View {
public:
    /// Of the name, once something has gone wrong in the game: those who look after it see that.
    static constexpr Color ERROR_COLOR = 0xfede04;

    explicit XpBar(bool showUsername = true, Callback<> onTriggeredCallback = {});
    ~XpBar() override;

    /// The experience shown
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
    Ref<Quad> fillMask_; // in the fill's own units
    Ref<XTextField> levelLabel_;
    Ref<MultiCharsLabel> nameLabel_;
    Callback<> onTriggered_;
    std::uint32_t numValue_ = 0;
    ClockId countTween_ = 0;
    std::optional<double> pressX_; // on the stage, while a finger presses
};
