// Objectives that count what happens in a round.
#pragma once
#include "game/models/quests/QuestBase.h"

/// Options: "top,N", "pattern,ID", "x2" or "card_boost,M".
class CollectNBingosQuest : public QuestBase {
public:
    void bingoClaimed(bool x2Active, std::uint32_t placeInRound,
        const std::vector<std::string>& bingoPatterns, StakeData* stakeData) override;
};

/// Counts rounds with at least as many bingos as the option says.
class CollectNBingosInRound : public QuestBase {
public:
    void bingoClaimed(bool, std::uint32_t, const std::vector<std::string>&, StakeData*) override;
    void roundStart(std::int32_t, StakeData*) override { bingosInRound_ = 0; }
    void roundEnd(std::int32_t, StakeData*) override { bingosInRound_ = 0; }

private:
    std::int32_t bingosInRound_ = 0;
};

/// Options: "rarity,RARITY" or "powerup,NAME".
class UseNPowerups : public QuestBase {
public:
    void powerupUsed(const std::string& powerup) override;
};

/// Options: as for UseNPowerups.
class ClaimNPowerups : public QuestBase {
public:
    void powerupClaimedFromCard(const std::string& powerup) override;
};

/// Options: "number,N".
class NDaubs : public QuestBase {
public:
    void daubRegistered(std::uint32_t number) override;
};

/// Counts streaks of exactly the length in the option.
class NDaubStreaks : public QuestBase {
public:
    void daubStreakProgress(std::int32_t streak) override;

protected:
    bool canProgress() const override { return false; } // rounds do not report streaks
};

/// Options: "card_boost,M".
class CollectNPoints : public QuestBase {
public:
    void scoreEarned(std::int32_t score, StakeData* stakeData) override;
};

/// Options: "min_cards,N", "N" or "card_boost,M".
class PlayNGames : public QuestBase {
public:
    void roundEnd(std::int32_t numCards, StakeData* stakeData) override;
};
