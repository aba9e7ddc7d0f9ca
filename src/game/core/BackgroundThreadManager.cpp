#include "game/core/BackgroundThreadManager.h"

#include "runtime/core/Clock.h"
#include "runtime/core/guarded.h"
#include "runtime/core/time.h"

namespace {

void executeFirst(std::deque<Callback<>>& queue)
{
    const Callback<> call = std::move(queue.front());
    queue.pop_front();
    guarded([&] { call(); });
}

}

BackgroundThreadManager::BackgroundThreadManager()
{
    animationClock.everyFrame({this, &BackgroundThreadManager::onFrame});
}

void BackgroundThreadManager::addNormalPriorityCommand(Ref<ICommand> command)
{
    addNormalPriorityFunction(always([command = std::move(command)] { command->execute(); }));
}

void BackgroundThreadManager::onFrame()
{
    const std::int64_t start = uptime();
    while (executeNext() && uptime() - start < budget_) { }
}

bool BackgroundThreadManager::executeNext()
{
    if (!normalPriorityQueue_.empty()) {
        executeFirst(normalPriorityQueue_);
    } else if (!lowPriorityQueue_.empty()) {
        executeFirst(lowPriorityQueue_);
    } else if (!timingPriorityQueue_.empty() && uptime() - timingPriorityQueueTimestamp_ > TIMING_INTERVAL) {
        executeFirst(timingPriorityQueue_);
        timingPriorityQueueTimestamp_ = uptime();
    } else {
        return false;
    }
    return true;
}
