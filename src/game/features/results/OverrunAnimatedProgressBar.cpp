#include "game/features/results/OverrunAnimatedProgressBar.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"

void OverrunAnimatedProgressBar::overrunAnimateValues(
    double progress, double duration, double delay, bool showOverrun)
{
    if (!showOverrun)
        return animateValues(progress, duration, delay);
    animateValues(1, duration, delay);
    animationClock.tween(fillMask(), 0.45)
        .to(X, fillEnd())
        .after(delay + duration + 0.2)
        .onComplete({this, [this, progress] { completeOverrunProgress(progress); }});
    sweepFlare(delay + duration + 0.23);
}

void OverrunAnimatedProgressBar::completeOverrunProgress(double progress)
{
    fillMask()->setX(0);
    setValue(0);
    animateValues(progress, 1, 0);
}

void OverrunAnimatedProgressBar::sweepFlare(double delay)
{
    auto flare = make<Image>(commonTexture("bars/progress_flare"));
    const double half = flare->width() / 2, width = background().width();
    flare->centerPivot();
    flare->setPosition(41 * pxScale() + half, 21 * pxScale() + flare->height() / 2);
    flare->setAlpha(0.4);
    addChildAt(flare, 0);
    animationClock.tween(flare, 0.46)
        .to(X, (width - half) / 1.5)
        .to(SCALE_X, 1.7)
        .to(ALPHA, 1)
        .after(delay)
        .then(0.24)
        .to(X, width - half)
        .to(SCALE_X, 1)
        .to(ALPHA, 0)
        .onComplete({flare, &View::destroy});
}
