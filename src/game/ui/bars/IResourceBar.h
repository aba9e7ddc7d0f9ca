// The interface of resource bars, whose icons are the targets of flying rewards.
#pragma once
#include "runtime/drawing/Geometry.h"

class View;

class IResourceBar {
public:
    /// Counts the displayed number up or down to `newValue`. Times are in seconds.
    virtual void animateToValue(std::uint32_t newValue, double duration = 1, double delay = 0) = 0;
    /// Returns the icon's bounds in the coordinates of `targetSpace`.
    virtual Rect getImageRect(const View* targetSpace) const = 0;

protected:
    ~IResourceBar() = default;
};
