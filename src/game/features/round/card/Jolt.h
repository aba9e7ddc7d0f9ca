// Squashes a view for a moment. Its place moves on meanwhile.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

class Jolt : public Object {
public:
    explicit Jolt(View* view) : view_(view) { }

    /// There and back; times are in seconds. An earlier one ends.
    struct Movement {
        double delay;
        double across, down; // how the view is scaled at the worst, compared to its rest
        double there, back;
        Ease curveThere, curveBack;
    };

    void play(const Movement& movement, double rest);
    /// The view rests.
    void stop(double rest);

    double across() const { return view_->scaleX(); }
    void setAcross(double scale) { view_->setScaleX(scale); }
    double down() const { return view_->scaleY(); }
    void setDown(double scale) { view_->setScaleY(scale); }

private:
    Weak<View> view_;
};
