#include "game/features/round/card/ShakeEffect.h"

namespace {

constexpr auto SHAKE_SCALE_X = property<&ShakeEffect::scaleX, &ShakeEffect::setScaleX>;
constexpr auto SHAKE_SCALE_Y = property<&ShakeEffect::scaleY, &ShakeEffect::setScaleY>;

}

void ShakeEffect::play(const Movement& movement, double rest)
{
    animationClock.removeTweens(this);
    animationClock.tween(this, movement.squashTime, movement.squashEase)
        .to(SHAKE_SCALE_X, movement.peakScaleX * rest)
        .to(SHAKE_SCALE_Y, movement.peakScaleY * rest)
        .after(movement.delay)
        .then(movement.reboundTime, movement.reboundEase)
        .to(SHAKE_SCALE_X, rest)
        .to(SHAKE_SCALE_Y, rest);
}

void ShakeEffect::stop(double rest)
{
    animationClock.removeTweens(this);
    setScaleX(rest);
    setScaleY(rest);
}
