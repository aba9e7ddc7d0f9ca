// Runs frames in real time, without drawing, until a condition holds.
#pragma once
#include "runtime/device/Heartbeat.h"

#include <thread>

/// Returns false after a timeout of one minute.
inline bool playUntil(const std::function<bool()>& condition)
{
    using namespace std::chrono;
    const auto stage = make<Stage>(1280, 720);
    Heartbeat heartbeat(*stage);
    const auto end = steady_clock::now() + minutes(1);
    for (auto last = steady_clock::now(); !condition();) {
        std::this_thread::sleep_until(last + microseconds(16'667));
        const auto now = steady_clock::now();
        if (now > end)
            return false;
        heartbeat.advance(duration<double>(now - last).count());
        last = now;
    }
    return true;
}
