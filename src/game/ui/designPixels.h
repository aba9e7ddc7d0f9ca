// Converts lengths of the 720p design to stage units.
#pragma once
#include "game/core/LayoutHelper.h"

inline double px(double designPixels)
{
    return designPixels * pxScale();
}
