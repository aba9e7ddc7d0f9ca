/*
 * Looks up a pattern's timing in one constant table and picks patterns by comparing a random
 * number with fixed limits. A pattern that is not in the table gets one second and evenly spaced
 * stops.
 */
#include "game/models/slots/SpinPattern.h"

#include "runtime/core/random.h"

namespace {

struct Timing {
    std::string_view pattern;
    double spinTime;
    std::array<int, 3> stopDelays;
};

constexpr std::array timings{
    Timing{SpinPattern::SIMPLE, 1, {0, 100, 200}},
    Timing{SpinPattern::LONG, 2, {0, 200, 400}},
    Timing{SpinPattern::TWISTING, 2, {0, 300, 1500}},
    Timing{SpinPattern::SHORT, 0.65, {0, 50, 100}},
    Timing{SpinPattern::TWISTING_SHORT, 0.65, {0, 50, 1500}},
};

const Timing* timingOf(std::string_view pattern)
{
    const auto found = std::ranges::find(timings, pattern, &Timing::pattern);
    return found == timings.end() ? nullptr : &*found;
}

}

double SpinPattern::getSpinTime(std::string_view pattern)
{
    const Timing* timing = timingOf(pattern);
    return timing ? timing->spinTime : 1;
}

// Reels beyond the table continue by index: SIMPLE with four reels gives 0, 100, 200 and 3 * 100 =
// 300. A known pattern returns three delays even for fewer reels.
std::vector<int> SpinPattern::getStopDelays(std::string_view pattern, int reelsCount, int stubDelay)
{
    std::vector<int> delays;
    if (const Timing* timing = timingOf(pattern))
        delays.assign(timing->stopDelays.begin(), timing->stopDelays.end());
    for (int reel = int(delays.size()); reel < reelsCount; ++reel)
        delays.push_back(reel * stubDelay);
    return delays;
}

std::string_view SpinPattern::getWeightedSpinPattern()
{
    const double percent = randomDouble() * 100;
    // The limits are cumulative: 75% SIMPLE, the next 10% LONG, the remaining 15% TWISTING.
    return percent <= 75 ? SIMPLE : percent <= 85 ? LONG : TWISTING;
}

std::string_view SpinPattern::getForSpeedSpin()
{
    return randomDouble() > 0.15 ? SHORT : TWISTING_SHORT;
}
