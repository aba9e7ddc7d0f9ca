// A countdown: a clock icon with a turning hand, and the remaining time.
#pragma once
#include "runtime/display/Image.h"
#include "runtime/text/Label.h"

/// Hidden until show(). The owner calls setTime() each second.
class ClockTimerView : public View {
public:
    static constexpr double timerImagesScaleMax = 0.82;

    /// The shifts are in design pixels: one for all texts, and an extra one for short texts.
    explicit ClockTimerView(int timerLabelShiftX, double startAngle = 0, int timerLabelShortShiftX = 25);

    /// `time` is in seconds.
    void setTime(int time, bool callArrowTween = true);
    void show(double delay);
    void hide(double delay, Callback<> onComplete = {});
    /// Stops all animations.
    void clean();
    void resize() { }
    /// Returns the right edge of the text, for placing a neighbor.
    std::uint32_t contentWidth() const;

private:
    Ref<Image> face_, hand_;
    Ref<Label> label_;
    int timerLabelShiftX_, timerLabelShortShiftX_;
};
