// Replays short effects on gallery pages.
#pragma once
#include "runtime/core/Clock.h"

/// Calls `show` after `delay` and then every `seconds`, while the owner lives.
inline void repeated(Object* owner, double seconds, const std::function<void()>& show, double delay = 0)
{
    animationClock.delayedCall(delay, {owner, [owner, seconds, show] {
        show();
        repeated(owner, seconds, show, seconds);
    }});
}
