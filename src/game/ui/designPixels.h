// Converts lengths of the 720p design to stage units.
#pragma once
#include "game/core/LayoutHelper.h"
#include "runtime/display/View.h"

inline double px(double designPixels)
{
    return designPixels * pxScale();
}

/// Sets the view's position in design pixels.
inline void place(View* view, Point at)
{
    view->setPosition(px(at.x), px(at.y));
}

inline void place(View* view, double x, double y)
{
    place(view, {x, y});
}
