// What all bars share that show something the player has: rewards fly to their icons.
#pragma once
#include "runtime/drawing/Geometry.h"

class View;

class IResourceBar {
public:
    virtual void animateToValue(std::uint32_t newValue, double duration = 1, double delay = 0) = 0;
    /// Where the icon lies, in the units of another view.
    virtual Rect getImageRect(const View* targetSpace) const = 0;

protected:
    ~IResourceBar() = default;
};
