// The player's own row on the leaderboard that the results show, on a plate that stands out.
#pragma once
#include "game/features/results/LeaderboardItemRenderer.h"

class PlayerLeaderboardItemRenderer : public LeaderboardItemRenderer {
protected:
    Ref<View> createBackground() const override;
};
