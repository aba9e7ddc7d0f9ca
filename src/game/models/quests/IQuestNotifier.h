// The interface that receives the gameplay events that advance quests. QuestModel passes them on to the active quests.
#pragma once

#include "game/models/chests/ChestData.h"

class ICardData;
class StakeData;

class IQuestNotifier {
public:
    virtual ~IQuestNotifier() = default;

    /// `x2Active` is true if an x2 power-up is active on the card. `bingoPatterns` lists every winning pattern
    /// that the card completes.
    virtual void bingoClaimed(bool /*x2Active*/, std::uint32_t /*placeInRound*/,
        const std::vector<std::string>& /*bingoPatterns*/, StakeData*)
    {
    }
    /// The player has daubed a cell that holds a power-up's bonus.
    virtual void powerupClaimedFromCard(const std::string& /*powerup*/) { }
    virtual void cardBurned(ICardData*, std::int32_t /*quantity*/) { }
    virtual void cardCollected(ICardData*) { }
    /// The quantity is negative when cash is spent.
    virtual void cashCollected(std::int32_t /*quantity*/, const std::string& /*source*/) { }
    /// The player has fired a power-up at the cards.
    virtual void powerupUsed(const std::string& /*powerup*/) { }
    /// Sent before the prizes are granted.
    virtual void chestOpened(std::int32_t /*type*/, const std::vector<ChestPrize>&) { }
    /// Sent once per round, before roundEnd().
    virtual void scoreEarned(std::int32_t /*score*/, StakeData*) { }
    /// The player has daubed the cell with this number.
    virtual void daubRegistered(std::uint32_t /*number*/) { }
    /// `streak` is the number of daubs in a row. Sent by the developer tools only.
    virtual void daubStreakProgress(std::int32_t /*streak*/) { }
    /// `bingos` is not 0 if the player rejoins the round after a reconnect.
    virtual void roundStart(std::int32_t /*numCards*/, StakeData*, std::int32_t /*bingos*/) { }
    virtual void roundEnd(std::int32_t /*numCards*/, StakeData*) { }
};
