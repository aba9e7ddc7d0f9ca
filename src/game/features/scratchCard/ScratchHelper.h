// Erases a scratch card's foil along the player's stroke.
#pragma once
#include "runtime/display/Canvas.h"
#include "runtime/display/Image.h"

/// Points are relative to the top left corner of the canvas, in stage units.
class ScratchHelper {
public:
    /// `scale` is pxScale(). The width of the stroke depends on it.
    explicit ScratchHelper(double scale);

    /// Starts a stroke: erases a round spot at the point.
    void resetDrawPoint(Canvas& surface, double x, double y);
    /// Continues the stroke: erases a band from the last point to this one.
    void drawAtMouse(Canvas& surface, double x, double y);

private:
    Ref<Image> spot_, band_;
    Point last_;
};
