#include "game/features/round/card/Jolt.h"

namespace {

constexpr auto ACROSS = property<&Jolt::across, &Jolt::setAcross>;
constexpr auto DOWN = property<&Jolt::down, &Jolt::setDown>;

}

void Jolt::play(const Movement& movement, double rest)
{
    animationClock.removeTweens(this);
    animationClock.tween(this, movement.there, movement.curveThere)
        .to(ACROSS, movement.across * rest)
        .to(DOWN, movement.down * rest)
        .after(movement.delay)
        .then(movement.back, movement.curveBack)
        .to(ACROSS, rest)
        .to(DOWN, rest);
}

void Jolt::stop(double rest)
{
    animationClock.removeTweens(this);
    setAcross(rest);
    setDown(rest);
}
