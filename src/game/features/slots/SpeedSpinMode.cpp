#include "game/features/slots/SpeedSpinMode.h"

#include "runtime/core/numbers.h"
#include "runtime/core/time.h"

namespace {

constexpr int QUICK_TAP_MS = 900;
constexpr int QUICK_TAPS_TO_ENABLE = 2;
constexpr int SLOW_DOWN_MS = 420;

}

bool SpeedSpinMode::registerPress()
{
    const std::int64_t now = uptime();
    const auto previous = std::exchange(lastPressTime_, now);
    if (now < blockedUntil_)
        return false;
    if (previous && now - *previous < QUICK_TAP_MS)
        countQuickTap();
    return true;
}

void SpeedSpinMode::countQuickTap()
{
    if (++quickTaps_ >= QUICK_TAPS_TO_ENABLE)
        enabled_ = true;
    animationClock.cancel(tapsReset_);
    tapsReset_ = animationClock.delayedCall(0.91, {this, [this] {
        quickTaps_ = 0;
        animationFps_ = NORMAL_FPS;
    }});
    animationFps_ = std::min(MAX_FPS, animationFps_ + 2);
    if (!timers.running(slowDown_))
        slowDown_ = timers.start(SLOW_DOWN_MS, {this, &SpeedSpinMode::slowDown});
    onFpsChange_(animationFps_);
}

void SpeedSpinMode::slowDown()
{
    animationFps_ = std::max(NORMAL_FPS, animationFps_ - 4);
    onFpsChange_(animationFps_);
    if (animationFps_ == NORMAL_FPS)
        stopTimer();
}

void SpeedSpinMode::blockPresses(double seconds)
{
    blockedUntil_ = uptime() + toInt64(seconds * 1000);
}

bool SpeedSpinMode::continueSpinning()
{
    if (!enabled_ || quickTaps_ < QUICK_TAPS_TO_ENABLE)
        return false;
    ++speedSpins_;
    return true;
}

void SpeedSpinMode::disable()
{
    enabled_ = false;
    speedSpins_ = 0;
    animationFps_ = NORMAL_FPS;
}
