// Objectives that count what happens in a round. Their options (see QuestOptions) narrow down what counts.
#pragma once
#include "game/models/quests/QuestBase.h"

/// Counts bingos. Optional filters: "top,N" (finishing position N or better), "pattern,ID", "x2" (x2 power-up
/// active) or "card_boost,M" (stake multiplier of at least M).
class CollectNBingosQuest : public QuestBase {
public:
    void bingoClaimed(bool x2Active, std::uint32_t placeInRound,
        const std::vector<std::string>& bingoPatterns, StakeData* stakeData) override;
};

/// Counts rounds with at least as many bingos as the option says.
class CollectNBingosInRound : public QuestBase {
public:
    void bingoClaimed(bool, std::uint32_t, const std::vector<std::string>&, StakeData*) override;
    void roundStart(std::int32_t, StakeData*, std::int32_t bingos) override { bingosInRound_ = bingos; }
    void roundEnd(std::int32_t, StakeData*) override { bingosInRound_ = 0; }

private:
    std::int32_t bingosInRound_ = 0;
};

/// Counts the power-ups that the player activates during a round. With the option "rarity,RARITY" or "powerup,NAME",
/// only those of that rarity or name count.
class UseNPowerups : public QuestBase {
public:
    void powerupUsed(const std::string& powerup) override;
};

/// Counts the power-ups that the player collects by daubing the cells on which they lie. The options are those of
/// UseNPowerups.
class ClaimNPowerups : public QuestBase {
public:
    void powerupClaimedFromCard(const std::string& powerup) override;
};

/// Counts daubs. With the option "number,N", only daubs of the number N count.
class NDaubs : public QuestBase {
public:
    void daubRegistered(std::uint32_t number) override;
};

/// Counts streaks of daubs that have exactly the length given in the option. Rounds do not report streaks, so this
/// quest makes no progress in the game.
class NDaubStreaks : public QuestBase {
public:
    void daubStreakProgress(std::int32_t streak) override;

protected:
    bool canProgress() const override { return false; } // rounds do not report streaks
};

/// Sums the score (the tournament points) earned. With "card_boost,M", only at a stake multiplier of at least M.
class CollectNPoints : public QuestBase {
public:
    void scoreEarned(std::int32_t score, StakeData* stakeData) override;
};

/// Counts rounds played. Optional filters: "min_cards,N" or "N" (at least N cards), or "card_boost,M" (stake
/// multiplier of at least M).
class PlayNGames : public QuestBase {
public:
    void roundEnd(std::int32_t numCards, StakeData* stakeData) override;
};
