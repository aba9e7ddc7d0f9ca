// The mask that reveals the fill of the power-up meter (PowerupDisplay), clockwise from twelve o'clock.
#pragma once
#include "runtime/display/Shape.h"

/// The mask is a square centred on the origin.
class PowerupMask : public Shape {
public:
    /// `size` is half the square's side.
    explicit PowerupMask(double size) : size_(size) { }

    /// 0 hides everything, 1 reveals everything.
    double progress() const { return progress_; }
    void setProgress(double progress);

private:
    double size_;
    double progress_ = 0;
};
