// Replays short effects on gallery pages.
#pragma once
#include "runtime/core/Clock.h"

/// Calls `show` after `delay` seconds and then every `seconds`, as long as the owner exists.
inline void repeated(Object* owner, double seconds, const std::function<void()>& show, double delay = 0)
{
    animationClock.delayedCall(delay, {owner, [owner, seconds, show] {
        show();
        repeated(owner, seconds, show, seconds);
    }});
}
