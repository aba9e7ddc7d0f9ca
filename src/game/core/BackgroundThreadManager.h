// Spreads work over frames, so that no frame is late for it: one call in each, or as many as fit into 10 ms while a
// screen waits for its assets.
#pragma once
#include "game/core/CommandBase.h"

#include <deque>

class BackgroundThreadManager : public Object {
public:
    BackgroundThreadManager();

    // All are called in a later frame, in the order of adding, if their object is still there.

    void addNormalPriorityFunction(Callback<> call) { normalPriorityQueue_.push_back(std::move(call)); }
    void addNormalPriorityCommand(Ref<ICommand> command);
    /// Only when nothing of normal priority waits.
    void addBackgroundFunction(Callback<> call) { lowPriorityQueue_.push_back(std::move(call)); }
    /// Only when nothing else waits, and never two within 30 ms.
    void addTimingPriorityFunction(Callback<> call) { timingPriorityQueue_.push_back(std::move(call)); }

    /// A screen waits for its assets.
    void setBudgetForBlockingLoad() { budget_ = BUDGET_INCREASED; }
    void setNormalBudget() { budget_ = 0; }

private:
    static constexpr std::int64_t BUDGET_INCREASED = 10; // milliseconds of a frame; 0 is a single call
    static constexpr std::int64_t TIMING_INTERVAL = 30;

    void onFrame();
    bool executeNext();

    std::deque<Callback<>> normalPriorityQueue_, lowPriorityQueue_, timingPriorityQueue_;
    std::int64_t timingPriorityQueueTimestamp_ = 0;
    std::int64_t budget_ = 0;
};
