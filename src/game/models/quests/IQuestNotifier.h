// What happens in the game, for those who count it.
#pragma once

#include "game/models/chests/ChestData.h"

class ICardData;
class StakeData;

class IQuestNotifier {
public:
    virtual ~IQuestNotifier() = default;

    /// Negative when the player has spent it. `source` tells what for.
    virtual void cashCollected(std::int32_t /*quantity*/, const std::string& /*source*/) { }
    /// Before its prizes are given.
    virtual void chestOpened(std::int32_t /*type*/, const std::vector<ChestPrize>&) { }
    virtual void cardCollected(ICardData*) { }
    /// In a round that is over.
    virtual void scoreEarned(std::int32_t /*score*/, StakeData*) { }
};
