#include "game/models/economy/ReservedCount.h"

void ReservedCount::clean(double delay)
{
    if (count_ == 0)
        return;
    animationClock.cancel(delayedClear_);
    if (delay > 0)
        delayedClear_ = animationClock.delayedCall(delay, {this, &ReservedCount::clear});
    else
        clear();
}
