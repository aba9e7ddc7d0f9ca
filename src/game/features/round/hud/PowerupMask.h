// Uncovers what it masks like the hand of a clock, from twelve on.
#pragma once
#include "runtime/display/Shape.h"

/// A part of a square about 0, 0.
class PowerupMask : public Shape {
public:
    /// Half a side of the square.
    explicit PowerupMask(double size) : size_(size) { }

    /// 0 shows nothing, 1 all of it.
    double progress() const { return progress_; }
    void setProgress(double progress);

private:
    double size_;
    double progress_ = 0;
};
