// Entrance animations for the views of the profile.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/View.h"

/// Fades the view in while sliding it from the left to its current position.
inline void slideIn(View* view, double distance, double delay)
{
    const double x = view->x();
    view->setX(x - distance);
    view->setAlpha(0);
    animationClock.tween(view, 0.3, Ease::out).to(X, x).to(ALPHA, 1).after(delay);
}

/// Scales the view from zero to its current scale, with an overshoot.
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
