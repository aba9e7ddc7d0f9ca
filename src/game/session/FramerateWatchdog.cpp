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

// A window behind others gets fewer pictures from some systems.
bool isJudged()
{
    const Game* game = Game::current();
    const IScreen* screen = game ? game->currentScreen() : nullptr;
    return !gameManager()->deactivated() && shared<Application>()->isFocused()
        && !(screen && screen->isLoadingScreen());
}

}

void FramerateWatchdog::initialize()
{
    sampleStart_ = lastPicture_ = uptime();
    framesInSample_ = lowFramerateSamples_ = 0;
    pictures.add({this, &FramerateWatchdog::onPicture});
}

void FramerateWatchdog::onPicture()
{
    const std::int64_t now = uptime();
    // After a pause, as when the machine has slept, nothing is known.
    if (now - std::exchange(lastPicture_, now) > SAMPLE_PERIOD) {
        sampleStart_ = now;
        framesInSample_ = 0;
        return;
    }
    ++framesInSample_;
    if (now - sampleStart_ <= SAMPLE_PERIOD)
        return;
    sampleStart_ += SAMPLE_PERIOD;
    if (isJudged())
        judge();
}

void FramerateWatchdog::judge()
{
    const int framerate = std::exchange(framesInSample_, 0) / SAMPLE_PERIOD_SECONDS;
    lowFramerateSamples_ = framerate < MIN_FRAMERATE ? lowFramerateSamples_ + 1 : 0;
    if (lowFramerateSamples_ <= LOW_FRAMERATE_SAMPLE_THRESHOLD)
        return;
    sosTrace("FramerateWatchdog : optional filters are off", SOSLog::WARNING);
    Filter::optionalOn = false;
    pictures.remove({this, &FramerateWatchdog::onPicture});
}
