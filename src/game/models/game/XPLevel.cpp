#include "game/models/game/XPLevel.h"

XPLevel::XPLevel(const protocol::XpLevelDataMessage& record)
    : level(std::int32_t(record.xp_level()))
    , xpCount(record.xp_count())
    , rewards(record.rewards().begin(), record.rewards().end())
{
    for (const auto& reward : rewards)
        if (reward.type() == protocol::CASH)
            cashReward = reward.quantity();
        else if (reward.type() == protocol::POWERUP)
            powerupReward += reward.quantity();
}
