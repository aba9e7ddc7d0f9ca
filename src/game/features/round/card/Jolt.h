// A brief squash-and-rebound of a view's scale. It leaves the view's position tweens running.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

class Jolt : public Object {
public:
    explicit Jolt(View* view) : view_(view) { }

    /// A squash and its rebound, with times in seconds. Playing one cancels the previous one.
    struct Movement {
        double delay;
        double across, down; // the peak x and y scale, relative to the rest scale
        double there, back; // the durations of the squash and of the rebound
        Ease curveThere, curveBack;
    };

    void play(const Movement& movement, double rest);
    /// Cancels the animation and restores the rest scale.
    void stop(double rest);

    double across() const { return view_->scaleX(); }
    void setAcross(double scale) { view_->setScaleX(scale); }
    double down() const { return view_->scaleY(); }
    void setDown(double scale) { view_->setScaleY(scale); }

private:
    Weak<View> view_;
};
