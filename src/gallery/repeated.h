// For pages that show what is over in a moment.
#pragma once
#include "runtime/core/Clock.h"

/// Shows it every so many seconds as long as its owner lives, for the first time after `delay`.
inline void repeated(Object* owner, double seconds, const std::function<void()>& show, double delay = 0)
{
    animationClock.delayedCall(delay, {owner, [owner, seconds, show] {
        show();
        repeated(owner, seconds, show, seconds);
    }});
}
