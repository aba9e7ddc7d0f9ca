// What the game tells of itself to those who improve it.
#pragma once
#include "runtime/core/Object.h"

class AnalyticsManager : public Object {
public:
    /// The player has gained or, with a negative quantity, spent something. "powerup:daub" names a kind of it, and
    /// "quest" or "chestOpened:GOLD" tells where it came from. Goes to the log.
    void sendCommodityAddedEvent(
        const std::string& commodityType, std::int32_t quantity, const std::string& source);
    void sendLevelUpEvent(std::int32_t level);
};
