#include "game/core/RetryBackoff.h"

#include "runtime/core/time.h"

namespace {

constexpr std::int64_t AT_ONCE = 10'000; // milliseconds
constexpr double SHORTEST = 1, LONGEST = 30;

}

double RetryBackoff::next(std::string_view cause)
{
    const std::int64_t now = uptime();
    const bool isBack = cause == cause_ && now - lastTry_ < AT_ONCE;
    cause_ = cause;
    pause_ = isBack ? std::clamp(pause_ * 2, SHORTEST, LONGEST) : 0;
    lastTry_ = now + std::int64_t(pause_ * 1000);
    return pause_;
}
