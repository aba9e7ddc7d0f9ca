// The position and tilt of one reward card in the tile of an offer pack.
#pragma once
#include "runtime/core/angle.h"

/// The position is in design pixels from the centre of the tile.
struct CardAlignProperties {
    static constexpr CardAlignProperties create(int x, int y, double rotationDegrees)
    {
        return {x, y, radians(rotationDegrees)};
    }

    int x = 0, y = 0;
    double rotationRadian = 0;
};
