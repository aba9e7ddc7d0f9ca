// A countdown: a clock icon with a turning hand, and the remaining time.
#pragma once
#include "runtime/display/Image.h"
#include "runtime/text/Label.h"

/// Hidden until show(). The owner calls setTime() each second. Delays are in seconds.
class ClockTimerView : public View {
public:
    /// The scale of the clock icon once it has appeared.
    static constexpr double timerImagesScaleMax = 0.82;

    /// `startAngle` is the hand's angle in radians. The shifts position the time label horizontally, in design pixels.
    /// `timerLabelShortShiftX` is added when the text has at most five characters.
    explicit ClockTimerView(int timerLabelShiftX, double startAngle = 0, int timerLabelShortShiftX = 25);

    /// `time` is in seconds. `callArrowTween` also turns the clock's hand a little further.
    void setTime(int time, bool callArrowTween = true);
    void show(double delay);
    void hide(double delay, Callback<> onComplete = {});
    /// Stops all animations.
    void clean();
    /// Does nothing: the view keeps its size when the window is resized.
    void resize() { }
    /// Returns the right edge of the text, for placing a neighbor.
    std::uint32_t contentWidth() const;

private:
    Ref<Image> face_, hand_;
    Ref<Label> label_;
    int timerLabelShiftX_, timerLabelShortShiftX_;
};
