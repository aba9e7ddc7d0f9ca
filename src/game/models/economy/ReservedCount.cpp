#include "game/models/economy/ReservedCount.h"

void ReservedCount::add(std::int32_t change)
{
    using Limits = std::numeric_limits<std::int32_t>;
    count_ =
        std::int32_t(std::clamp<std::int64_t>(std::int64_t(count_) + change, Limits::min(), Limits::max()));
}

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
