// How a round has moved the player on the leaderboard: those around his old place and around his new one, in one list.
#pragma once
#include "game/models/LiveEventLeaderboardPosition.h"
#include "runtime/controls/ListCollection.h"

/// So that the list can run past under the player, his own places in it are hidden.
struct LeaderboardMove {
    explicit LeaderboardMove(const protocol::LiveEventScoreUpdateOkMessage& scoreUpdate);

    /// At most so many rows, made up ones too, lie between the player's two places.
    static constexpr int DUMMY_PLAYERS_COUNT = 60;

    std::vector<Ref<LiveEventLeaderboardPosition>> rows;
    int playerOldRank, playerRank;
    /// In the list; -1 when somebody else has taken the old place.
    int playerOldPositionIndex, playerPositionIndex;
    Ref<LiveEventLeaderboardPosition> playerPositionData;
    /// Who has the player's old rank now, if he was near before; hidden at first.
    Ref<LiveEventLeaderboardPosition> userEqualOldPlayerRankPositionData;

    /// He has climbed.
    bool isLiftUp() const { return playerRank < playerOldRank; }
    bool playerOneRankPlaceDifferenceMode() const { return std::abs(playerRank - playerOldRank) == 1; }
    /// The row in the middle of the list before it moves; there may be none with this index.
    int firstIndex() const;
    int distance() const { return std::abs(playerPositionIndex - playerOldPositionIndex); }
    /// Seconds
    double animateTime() const;

private:
    using Rows = std::map<int, Ref<LiveEventLeaderboardPosition>>; // by rank

    Rows merge(const protocol::LiveEventScoreUpdateOkMessage& scoreUpdate);
    void fillGap();
    int hiddenIndex(int rank) const;
};
