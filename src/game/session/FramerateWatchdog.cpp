#include "game/session/FramerateWatchdog.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/logging/sosTrace.h"
#include "game/ui/IScreen.h"
#include "runtime/core/Phase.h"
#include "runtime/core/time.h"
#include "runtime/device/Application.h"

namespace {

constexpr std::int64_t SAMPLE_PERIOD = FramerateWatchdog::SAMPLE_PERIOD_SECONDS * 1000;

// Some systems throttle the frame rate of background windows.
bool shouldMeasure()
{
    const Game* game = Game::current();
    const IScreen* screen = game ? game->currentScreen() : nullptr;
    return !gameManager()->deactivated() && shared<Application>()->isFocused()
        && !(screen && screen->isLoadingScreen());
}

}

void FramerateWatchdog::initialize()
{
    sampleStart_ = lastFrame_ = uptime();
    framesInSample_ = lowFramerateSamples_ = 0;
    displayPhase.add({this, &FramerateWatchdog::onFrameRendered});
}

void FramerateWatchdog::onFrameRendered()
{
    const std::int64_t now = uptime();
    // Discard the sample after a long pause, such as system sleep.
    if (now - std::exchange(lastFrame_, now) > SAMPLE_PERIOD) {
        sampleStart_ = now;
        framesInSample_ = 0;
        return;
    }
    ++framesInSample_;
    if (now - sampleStart_ <= SAMPLE_PERIOD)
        return;
    sampleStart_ += SAMPLE_PERIOD;
    if (shouldMeasure())
        evaluateSample();
}

void FramerateWatchdog::evaluateSample()
{
    const int framerate = std::exchange(framesInSample_, 0) / SAMPLE_PERIOD_SECONDS;
    lowFramerateSamples_ = framerate < MIN_FRAMERATE ? lowFramerateSamples_ + 1 : 0;
    if (lowFramerateSamples_ <= LOW_FRAMERATE_SAMPLE_THRESHOLD)
        return;
    sosTrace("FramerateWatchdog : optional filters are off", SOSLog::WARNING);
    Filter::optionalOn = false;
    displayPhase.remove({this, &FramerateWatchdog::onFrameRendered});
}
