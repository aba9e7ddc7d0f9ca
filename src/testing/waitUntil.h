// For what takes real time, such as connections: frames without a picture until something has happened.
#pragma once
#include "runtime/core/Phase.h"
#include "runtime/core/Timers.h"

#include <thread>

/// False when the condition does not hold within ten seconds.
inline bool waitUntil(const std::function<bool()>& condition)
{
    using namespace std::chrono_literals;
    const auto end = std::chrono::steady_clock::now() + 10s;
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end)
            return false;
        std::this_thread::sleep_for(1ms);
        arrivals.run();
        timers.run();
        Object::sweep();
    }
    return true;
}
