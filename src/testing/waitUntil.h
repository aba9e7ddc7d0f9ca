// Polls sockets and timers in real time until a condition holds.
#pragma once
#include "runtime/core/Phase.h"
#include "runtime/core/Timers.h"

#include <thread>

/// Returns false after a minute: a busy machine may take a while to decode pictures.
inline bool waitUntil(const std::function<bool()>& condition)
{
    using namespace std::chrono_literals;
    const auto end = std::chrono::steady_clock::now() + 60s;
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
