// The server's time, by which everything in the game is measured, and a tick each second.
#pragma once
#include "game/core/CallbackContainer.h"
#include "runtime/core/Timers.h"
#include "runtime/core/shared.h"

class TimeService : public Object {
public:
    static TimeService* instance() { return shared<TimeService>(); }

    TimeService();

    /// Milliseconds since 1970. Before the server has told its time it is the device's.
    static std::int64_t serverTimeMs();
    /// In whole seconds, rounded up.
    static std::uint32_t serverTime();

    // Between what the server tells, the clock goes on by whole seconds, also while the tick pauses.

    /// None before the server has told its time.
    std::optional<std::int64_t> currentServerTime() const { return currentServerTime_; }
    /// The clock only goes forward: an earlier time changes nothing.
    void setCurrentServerTime(std::int64_t milliseconds);
    void startTimer();
    void stopTimer();

    /// Adding a callback twice changes nothing.
    static void addOneSecondCallback(const Callback<>& callback);
    static void removeOneSecondCallback(const Callback<>& callback);
    static bool hasOneSecondCallback(const Callback<>& callback);
    /// No ticks while the game is in the background. None is made up for.
    void pause();
    void resume();

private:
    void advanceClock();
    void tick();

    std::optional<std::int64_t> currentServerTime_;
    TimerId timer_ = 0;
    TimerId oneSecondTimer_ = 0;
    CallbackContainer<> oneSecondCallbacks_;
};
