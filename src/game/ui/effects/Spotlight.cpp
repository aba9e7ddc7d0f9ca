#include "game/ui/effects/Spotlight.h"

namespace {

constexpr double DARKNESS = 0.8;
constexpr double FADE_TIME = 0.2;

}

Spotlight::Spotlight(Point middle, Point startSize, bool blocksTouches)
    : AlphaMask(middle.x, middle.y, startSize.x, startSize.y)
{
    setAlpha(0);
    letTouchesThrough(!blocksTouches);
}

void Spotlight::show(const Rect& hole, double time, double delay)
{
    animationClock.cancel(fading_);
    animationClock.removeTweens(this);
    animationClock.tween(this, time).to(ALPHA, DARKNESS).after(delay);
    tween(hole.x + hole.width / 2, hole.y + hole.height / 2, hole.width, hole.height, false, time, delay);
}

void Spotlight::fadeAway(double delay, std::optional<Point> toSize)
{
    animationClock.cancel(fading_);
    fading_ = animationClock.delayedCall(delay, {this, [this, toSize] {
        const Point size = toSize.value_or(Point{maskWidth(), maskHeight()});
        animationClock.removeTweens(this);
        animationClock.tween(this, FADE_TIME).to(ALPHA, 0);
        tween(maskX(), maskY(), size.x, size.y, false, FADE_TIME, 0, Ease::out, {this, &View::destroy});
    }});
}
