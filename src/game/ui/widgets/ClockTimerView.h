// A clock that turns its hand while something takes time, and how long it will take.
#pragma once
#include "runtime/display/Image.h"
#include "runtime/text/Label.h"

/// Closed until show(). Its owner tells the time each second.
class ClockTimerView : public View {
public:
    static constexpr double timerImagesScaleMax = 0.82;

    /// The shifts are pixels of the large pictures: of all texts, and of short ones besides.
    explicit ClockTimerView(int timerLabelShiftX, double startAngle = 0, int timerLabelShortShiftX = 25);

    /// Whole seconds
    void setTime(int time, bool callArrowTween = true);
    void show(double delay);
    void hide(double delay, Callback<> onComplete = {});
    /// Nothing moves any more.
    void clean();
    void resize() { }
    /// Where the text ends, for what stands beside it.
    std::uint32_t contentWidth() const;

private:
    Ref<Image> face_, hand_;
    Ref<Label> label_;
    int timerLabelShiftX_, timerLabelShortShiftX_;
};
