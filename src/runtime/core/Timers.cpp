#include "runtime/core/Timers.h"

#include "runtime/core/guarded.h"
#include "runtime/core/time.h"

Timers timers;

TimerId Timers::start(std::int64_t milliseconds, Callback<> call, int times)
{
    timers_.push_back({++last_, milliseconds, uptime() + milliseconds, times, std::move(call)});
    return last_;
}

void Timers::stop(TimerId id)
{
    for (Timer& each : timers_)
        if (each.id == id)
            each.id = 0;
}

bool Timers::running(TimerId id) const
{
    return id && std::ranges::find(timers_, id, &Timer::id) != timers_.end();
}

void Timers::run()
{
    const std::int64_t now = uptime();
    // Timers started by a callback wait for the next run().
    for (std::size_t i = 0, count = timers_.size(); i < count; ++i) {
        Timer& timer = timers_[i];
        if (!timer.id || now < timer.due)
            continue;
        if (!timer.call.alive() || (timer.left > 0 && --timer.left == 0))
            timer.id = 0;
        timer.due = now + timer.interval;
        const Callback<> call = timer.call;
        guarded(call);
    }
    std::erase_if(timers_, [](const Timer& each) { return !each.id; });
}
