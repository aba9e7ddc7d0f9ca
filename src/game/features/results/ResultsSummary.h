// The figures of a round as its results show them.
#pragma once
#include "game/features/results/RoundResults.h"

struct ResultsSummary {
    /// Of the player who is signed in, for the round that he has just played in the room.
    explicit ResultsSummary(const RoundResults& results);
    /// For a developer, who has earned none. By chance he reaches a new level.
    void makeUpExperience();

    int score = 0;
    /// A higher stake raises the score: to this one, and by so much. 0 at the lowest stake.
    int raisedScore = 0;
    std::string raise;

    // How far the player has come between two levels, and the level where he is now
    double xpBefore = 0, xpAfter = 0;
    std::uint32_t level = 1;
    bool isLevelUp = false;
    std::uint32_t xpEarned = 0;

    int cash = 0, powerups = 0;
    int levelCash = 0, levelPowerups = 0; // on top, for new levels
    std::string bingos;

private:
    void countScore();
    void countExperience();
};
