// Counts quick taps on SPIN. They speed up the machine's animation, and the third in a row starts speed spins.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/core/Timers.h"

class SpeedSpinMode : public Object {
public:
    static constexpr int NORMAL_FPS = 60, MAX_FPS = 90;

    /// `onFpsChange` is called when the running clip should take a new frame rate.
    explicit SpeedSpinMode(Callback<int> onFpsChange) : onFpsChange_(std::move(onFpsChange)) { }

    bool enabled() const { return enabled_; }
    int animationFps() const { return animationFps_; }
    /// Whether the player taps fast enough for the short spin patterns.
    bool usesShortSpins() const { return enabled_ && animationFps_ >= 82; }
    /// Whether the cat should pull the lever again right away.
    bool repeatsSpinClip() const { return enabled_ && quickTaps_ >= 1 && speedSpins_ >= 1; }

    /// Records a press of SPIN. Returns false if presses are blocked.
    bool registerPress();
    void blockPresses(double seconds);
    /// Returns true if the player is still tapping quickly, so the next spin should start automatically.
    /// Counts that spin as a speed spin.
    bool continueSpinning();
    void disable();
    void stopTimer() { timers.stop(slowDown_); }

private:
    void countQuickTap();
    void slowDown();

    Callback<int> onFpsChange_;
    bool enabled_ = false;
    int animationFps_ = NORMAL_FPS;
    int quickTaps_ = 0;
    int speedSpins_ = 0;
    std::optional<std::int64_t> lastPressTime_;
    std::int64_t blockedUntil_ = 0;
    ClockId tapsReset_ = 0;
    TimerId slowDown_ = 0;
};
