// The server clock, which all game timers use. Also calls registered callbacks once a second (the tick).
#pragma once
#include "game/core/CallbackContainer.h"
#include "runtime/core/Timers.h"
#include "runtime/core/shared.h"

class TimeService : public Object {
public:
    static TimeService* instance() { return shared<TimeService>(); }

    TimeService();

    /// Returns the time of the server clock, as Unix time in milliseconds. Uses the device clock until the server has
    /// sent its time.
    static std::int64_t serverTimeMs();
    /// The same in whole seconds, rounded up.
    static std::uint32_t serverTime();

    /// Empty until the server has sent its time.
    std::optional<std::int64_t> currentServerTime() const { return currentServerTime_; }
    /// Sets the clock to a time that the server has sent. Ignores earlier times, so the clock is monotonic.
    void setCurrentServerTime(std::int64_t milliseconds);
    // The server sends its time now and then. In between, a timer advances the clock every second. These functions
    // start and stop that timer.
    void startTimer();
    void stopTimer();

    /// Registers a callback for the tick. Adding a callback twice changes nothing.
    static void addOneSecondCallback(const Callback<>& callback);
    static void removeOneSecondCallback(const Callback<>& callback);
    static bool hasOneSecondCallback(const Callback<>& callback);
    // Stop and restart the tick, but not the clock. The tick is paused while the game is in the background. Missed
    // ticks are not replayed.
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
