// Real-time timers. They run between frames, even while animation and drawing are paused.
#pragma once
#include "runtime/core/Callback.h"

using TimerId = std::uint32_t; // never reused; 0 means none

class Timers {
public:
    static constexpr int WITHOUT_END = 0;

    /// Calls back every `milliseconds`, `times` times in total, but only while the callback's owner exists. Missed
    /// ticks are not made up.
    TimerId start(std::int64_t milliseconds, Callback<> call, int times = WITHOUT_END);
    TimerId once(std::int64_t milliseconds, Callback<> call)
    {
        return start(milliseconds, std::move(call), 1);
    }

    void stop(TimerId id);
    bool running(TimerId id) const;

    /// Fires the timers that are due. Called by the main loop.
    void run();

private:
    struct Timer {
        TimerId id; // 0 once finished
        std::int64_t interval;
        std::int64_t due;
        int left;
        Callback<> call;
    };

    std::vector<Timer> timers_;
    TimerId last_ = 0;
};

extern Timers timers;
