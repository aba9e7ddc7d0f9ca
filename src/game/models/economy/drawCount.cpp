#include "game/models/economy/drawCount.h"

#include "game/logging/sosTrace.h"

std::uint32_t drawCount(std::int64_t quantity)
{
    constexpr std::int64_t maxCount = 10000;
    if (quantity > maxCount)
        sosTrace("Too many random draws requested", quantity, SOSLog::ERROR);
    return std::uint32_t(std::clamp<std::int64_t>(quantity, 0, maxCount));
}
