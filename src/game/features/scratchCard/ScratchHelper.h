// The brush that erases a scratch card's foil along the player's stroke.
#pragma once
#include "runtime/display/Canvas.h"
#include "runtime/display/Image.h"

class ScratchHelper {
public:
    explicit ScratchHelper(double scale);

    /// Starts a stroke with a round stamp.
    void resetDrawPoint(Canvas& surface, double x, double y);
    /// Continues the stroke to the point.
    void drawAtMouse(Canvas& surface, double x, double y);

private:
    Ref<Image> stamp_, band_;
    Point last_;
};
