// The panel opened by the leaderboard's info button: the rewards for the top three ranks and for the gold,
// silver and bronze leagues. A league is a range of ranks that receive the same rewards.
#pragma once
#include "runtime/display/View.h"

struct LeagueData;

/// A row with the rewards of one league or one of the top ranks.
class RewardItemRenderer : public View {
public:
    static constexpr double ITEM_WIDTH = 758, ITEM_HEIGHT = 67; // design pixels

    explicit RewardItemRenderer(const LeagueData& league);
};

/// Reads the rewards from TournamentData once, when it is created.
class RewardsInfo : public View {
public:
    static constexpr double HEIGHT = 540; // design pixels

    RewardsInfo();
};
