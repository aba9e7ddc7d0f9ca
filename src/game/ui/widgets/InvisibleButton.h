// A transparent rectangle that dispatches TRIGGERED as soon as it is touched, not when the touch ends.
#pragma once
#include "runtime/display/Quad.h"

class InvisibleButton : public Quad {
public:
    InvisibleButton(double width, double height) : Quad(width, height) { setAlpha(0); }

protected:
    void touched(const Touches& touches) override
    {
        if (touches.changed().phase == TouchPhase::began && touches.changed().on(this))
            dispatchEvent(TRIGGERED);
    }
};
