// The player's own, highlighted row in the results leaderboard.
#pragma once
#include "game/features/results/LeaderboardItemRenderer.h"

class PlayerLeaderboardItemRenderer : public LeaderboardItemRenderer {
protected:
    Ref<View> createBackground() const override;
};
