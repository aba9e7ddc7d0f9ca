// Timers on real time. They run between frames, also while nothing moves and nothing is drawn.
#pragma once
#include "runtime/core/Callback.h"

using TimerId = std::uint32_t; // never used twice; 0 is none

class Timers {
public:
    static constexpr int WITHOUT_END = 0;

    /// Calls after each `milliseconds`. One that comes late does not catch up. Ends with its object.
    TimerId start(std::int64_t milliseconds, Callback<> call, int times = WITHOUT_END);
    TimerId once(std::int64_t milliseconds, Callback<> call)
    {
        return start(milliseconds, std::move(call), 1);
    }

    void stop(TimerId id);
    bool running(TimerId id) const;

    /// The main loop calls what is due.
    void run();

private:
    struct Timer {
        TimerId id; // 0 once it has ended
        std::int64_t interval;
        std::int64_t due;
        int left;
        Callback<> call;
    };

    std::vector<Timer> timers_;
    TimerId last_ = 0;
};

extern Timers timers;
