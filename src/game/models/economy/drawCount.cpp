#include "game/models/economy/drawCount.h"

#include "game/logging/sosTrace.h"

std::uint32_t drawCount(std::int64_t quantity)
{
    constexpr std::int64_t most = 10000;
    if (quantity > most)
        sosTrace("Too many random draws requested", quantity, SOSLog::ERROR);
    return std::uint32_t(std::clamp<std::int64_t>(quantity, 0, most));
}
