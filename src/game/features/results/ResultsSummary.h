// The numbers shown on the results screen.
#pragma once
#include "game/features/results/RoundResults.h"

struct ResultsSummary {
    /// Summarizes the round that the current player has just played in the current room.
    explicit ResultsSummary(const RoundResults& results);
    /// Replaces the XP values with made-up ones, for the results that the developer tools generate. A level-up is
    /// included at random.
    void generateDebugExperience();

    int score = 0; // the tournament points earned in the round, without the stake's bonus
    /// The score with the stake's bonus applied, and the bonus itself, such as "+50%". At the base stake they are 0
    /// and empty.
    int scoreWithBonus = 0;
    std::string bonusText;

    // The progress within the player's level (0 to 1) before and after the round, and the level after the round.
    double xpBefore = 0, xpAfter = 0;
    std::uint32_t level = 1;
    bool isLevelUp = false;
    std::uint32_t xpEarned = 0;

    int cash = 0, powerups = 0; // earned in the round, without the rewards for a level-up
    int levelCash = 0, levelPowerups = 0; // the rewards for a level-up
    /// A text with the number of bingos, such as "2 BINGOS". If the player won a chest but had no free slot for it, the
    /// text is "NO SLOT" instead.
    std::string bingos;

private:
    void countScore();
    void countExperience();
};
