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

    // In a round, with so many cards and at that stake
    virtual void roundStart(std::int32_t /*numCards*/, StakeData*) { }
    virtual void roundEnd(std::int32_t /*numCards*/, StakeData*) { }
    virtual void daubRegistered(std::uint32_t /*number*/) { }
    /// Fired at the cards.
    virtual void powerupUsed(const std::string& /*powerup*/) { }
    /// From a cell.
    virtual void powerupClaimedFromCard(const std::string& /*powerup*/) { }
    /// The card has all these patterns; x2 tells whether it was doubled.
    virtual void bingoClaimed(bool /*x2Active*/, std::uint32_t /*placeInRound*/,
        const std::vector<std::string>& /*bingoPatterns*/, StakeData*)
    {
    }
};
