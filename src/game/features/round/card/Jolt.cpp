#include "game/features/round/card/Jolt.h"

namespace {

constexpr auto JOLT_SCALE_X = property<&Jolt::scaleX, &Jolt::setScaleX>;
constexpr auto JOLT_SCALE_Y = property<&Jolt::scaleY, &Jolt::setScaleY>;

}

void Jolt::play(const Movement& movement, double rest)
{
    animationClock.removeTweens(this);
    animationClock.tween(this, movement.squashTime, movement.squashEase)
        .to(JOLT_SCALE_X, movement.peakScaleX * rest)
        .to(JOLT_SCALE_Y, movement.peakScaleY * rest)
        .after(movement.delay)
        .then(movement.reboundTime, movement.reboundEase)
        .to(JOLT_SCALE_X, rest)
        .to(JOLT_SCALE_Y, rest);
}

void Jolt::stop(double rest)
{
    animationClock.removeTweens(this);
    setScaleX(rest);
    setScaleY(rest);
}
