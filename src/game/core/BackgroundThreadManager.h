// Spreads main-thread work over frames to avoid stutter: one call per frame, or as many as fit in 10 ms while a screen
// is waiting for its assets. Despite its name, it has no thread of its own.
#pragma once
#include "game/core/CommandBase.h"

class BackgroundThreadManager : public Object {
public:
    BackgroundThreadManager();

    // Calls run in a later frame, in FIFO order, and are skipped if their owner has been destroyed.

    void addNormalPriorityFunction(Callback<> call) { normalPriorityQueue_.push_back(std::move(call)); }
    /// Queues the start of the command. The calls after it do not wait until the command has finished.
    void addNormalPriorityCommand(Ref<ICommand> command);
    /// Runs only when the normal priority queue is empty.
    void addBackgroundFunction(Callback<> call) { lowPriorityQueue_.push_back(std::move(call)); }
    /// These calls run only when the other queues are empty, at most one every 30 ms.
    void addTimingPriorityFunction(Callback<> call) { timingPriorityQueue_.push_back(std::move(call)); }

    /// Raises the frame budget while a screen waits for its assets.
    void setBudgetForBlockingLoad() { budget_ = BUDGET_INCREASED; }
    void setNormalBudget() { budget_ = 0; }

private:
    static constexpr std::int64_t BUDGET_INCREASED = 10; // milliseconds per frame; 0 allows one call
    static constexpr std::int64_t TIMING_INTERVAL = 30;

    void onFrame();
    bool executeNext();

    std::deque<Callback<>> normalPriorityQueue_, lowPriorityQueue_, timingPriorityQueue_;
    std::int64_t timingPriorityQueueTimestamp_ = 0;
    std::int64_t budget_ = 0;
};
