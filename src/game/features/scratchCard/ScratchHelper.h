// Erases a scratch card's foil along the player's stroke.
#pragma once
#include "runtime/display/Canvas.h"
#include "runtime/display/Image.h"

class ScratchHelper {
public:
    /// `scale` is the number of canvas pixels in a design pixel.
    explicit ScratchHelper(double scale);

    /// Starts a stroke: erases a round spot at the point.
    void resetDrawPoint(Canvas& surface, double x, double y);
    /// Continues the stroke: erases a band from the last point to this one.
    void drawAtMouse(Canvas& surface, double x, double y);

private:
    Ref<Image> spot_, band_;
    Point last_;
};
