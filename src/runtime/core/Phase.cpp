#include "runtime/core/Phase.h"

#include "runtime/core/guarded.h"

Phase arrivals;
Phase layoutPhase;
Phase displayPhase;

void Phase::add(Callback<> step)
{
    steps_.push_back(std::move(step));
}

void Phase::remove(const Callback<>& step)
{
    for (Callback<>& each : steps_)
        if (each == step)
            each = nullptr;
}

void Phase::run()
{
    for (std::size_t i = 0, count = steps_.size(); i < count; ++i) {
        const Callback<> step = steps_[i];
        guarded(step);
    }
    std::erase_if(steps_, [](const Callback<>& each) { return !each.alive(); });
}
