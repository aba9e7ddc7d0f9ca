// The server clock, which all game timers use, and a one-second tick.
#pragma once
#include "game/core/CallbackContainer.h"
#include "runtime/core/Timers.h"
#include "runtime/core/shared.h"

class TimeService : public Object {
public:
    static TimeService* instance() { return shared<TimeService>(); }

    TimeService();

    /// Returns Unix time in milliseconds. Uses the device clock until the server time is known.
    static std::int64_t serverTimeMs();
    /// In whole seconds, rounded up.
    static std::uint32_t serverTime();

    // Between server updates the clock advances in whole seconds, even while the tick is paused.

    /// Empty until the server has sent its time.
    std::optional<std::int64_t> currentServerTime() const { return currentServerTime_; }
    /// Ignores earlier times, so the clock is monotonic.
    void setCurrentServerTime(std::int64_t milliseconds);
    // These start and stop the advance of the clock between server updates.
    void startTimer();
    void stopTimer();

    /// Adding a callback twice changes nothing.
    static void addOneSecondCallback(const Callback<>& callback);
    static void removeOneSecondCallback(const Callback<>& callback);
    static bool hasOneSecondCallback(const Callback<>& callback);
    /// Suspends the tick while the game is in the background. Missed ticks are not replayed.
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
