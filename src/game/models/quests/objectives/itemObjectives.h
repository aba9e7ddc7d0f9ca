// Quest objectives that count chests, cards and cash won outside a round. A quest can have an option, set
// by the server, that changes what its objective counts.
#pragma once
#include "game/models/quests/QuestBase.h"

/// Base of the objectives that count opened chests or their prizes. The option is the type of chest that counts, or -1
/// for all types.
class ChestQuest : public QuestBase {
public:
    void chestOpened(std::int32_t type, const std::vector<ChestPrize>& prizes) final;

protected:
    bool canProgress() const override;
    /// Called for each chest of the required type.
    virtual void countChest(const std::vector<ChestPrize>& prizes) = 0;
};

class OpenNChests : public ChestQuest {
protected:
    void countChest(const std::vector<ChestPrize>&) override { updateProgress(1); }
};

class ObtainNCashFromChest : public ChestQuest {
protected:
    void countChest(const std::vector<ChestPrize>& prizes) override;
};

class ObtainNPowerupsFromChest : public ChestQuest {
protected:
    void countChest(const std::vector<ChestPrize>& prizes) override;
};

class ObtainNCustomizersFromChest : public ChestQuest {
protected:
    void countChest(const std::vector<ChestPrize>& prizes) override;
};

/// Counts burned cards. The option selects which kind counts: "any", "collection" or "customizer".
class BurnNCards : public QuestBase {
public:
    void cardBurned(ICardData* card, std::int32_t quantity) override;
};

/// Counts the cards that the player gets from chests, and the customizers that the player buys to complete a set. The
/// option selects the kind of card, as for BurnNCards.
class CollectNCards : public QuestBase {
public:
    void cardCollected(ICardData* card) override;
};

/// Sums the cash won with scratch cards. With the option "minCash,Q", counts the wins of at least Q cash instead.
class WinNCashInScratchCard : public QuestBase {
public:
    void cashCollected(std::int32_t quantity, const std::string& source) override;
};
