// Counts quick taps on the slot machine's SPIN button. They speed up the machine's animation. From the third
// quick tap in a row, the machine spins automatically and stops sooner (speed spins) for as long as the player
// goes on tapping.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/core/Timers.h"

class SpeedSpinMode : public Object {
public:
    static constexpr int NORMAL_FPS = 60, MAX_FPS = 90;

    /// `onFpsChange` is called with the new frame rate after each quick tap, and while the animation slows down again.
    explicit SpeedSpinMode(Callback<int> onFpsChange) : onFpsChange_(std::move(onFpsChange)) { }

    /// Whether the player has started speed spins.
    bool enabled() const { return enabled_; }
    int animationFps() const { return animationFps_; }
    /// Whether the player taps fast enough for the shortest spins (see SpinPattern::getForSpeedSpin()).
    bool usesShortSpins() const { return enabled_ && animationFps_ >= 82; }
    /// Whether the clip of the cat pulling the machine's lever should start again as soon as it ends.
    bool repeatsSpinClip() const { return enabled_ && quickTaps_ >= 1 && speedSpins_ >= 1; }

    /// Records a press of SPIN. Returns false if the press should be ignored because of blockPresses().
    bool registerPress();
    void blockPresses(double seconds);
    /// Returns true if the player is still tapping quickly, so the next spin should start automatically.
    /// Counts that spin as a speed spin.
    bool continueSpinning();
    /// Ends the speed spins and resets animationFps().
    void disable();
    /// Stops the timer that slows the animation down again after quick taps. Call it when the slot machine closes.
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
