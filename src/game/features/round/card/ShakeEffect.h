// Shakes a view by briefly squashing its scale. Tweens of the view's position keep running.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

class ShakeEffect : public Object {
public:
    explicit ShakeEffect(View* view) : view_(view) { }

    /// Times are in seconds.
    struct Movement {
        double delay;
        double peakScaleX, peakScaleY; // factors by which the rest scale is multiplied
        double squashTime, reboundTime;
        Ease squashEase, reboundEase;
    };

    /// Cancels the previous animation. `rest` is the scale to return to.
    void play(const Movement& movement, double rest);
    /// Cancels the animation and restores the rest scale.
    void stop(double rest);

    // The view's scale. The animation changes it through these functions.
    double scaleX() const { return view_->scaleX(); }
    void setScaleX(double scale) { view_->setScaleX(scale); }
    double scaleY() const { return view_->scaleY(); }
    void setScaleY(double scale) { view_->setScaleY(scale); }

private:
    Weak<View> view_;
};
