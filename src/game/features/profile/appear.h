// How the parts of the profile come in.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

/// From the left, out of nothing, to where it is.
inline void slideIn(View* view, double distance, double delay)
{
    const double x = view->x();
    view->setX(x - distance);
    view->setAlpha(0);
    animationClock.tween(view, 0.3, Ease::out).to(X, x).to(ALPHA, 1).after(delay);
}

/// Grows out of nothing to its scale, and a little beyond for a moment.
inline void popIn(View* view, double delay)
{
    const double scale = view->scale();
    view->setScale(0);
    animationClock.tween(view, 0.2, Ease::out)
        .to(SCALE, 1.2 * scale)
        .after(delay)
        .then(0.15, Ease::inCubicOutBack)
        .to(SCALE, scale);
}
