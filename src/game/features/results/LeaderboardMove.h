// The player's move on the leaderboard after a round: the neighbours of the old and the new rank in one list.
#pragma once
#include "game/models/LiveEventLeaderboardPosition.h"
#include "runtime/controls/ListCollection.h"

/// The rows at the player's old and new rank are hidden, so that the list can scroll beneath a separate row for the
/// player.
struct LeaderboardMove {
    explicit LeaderboardMove(const protocol::LiveEventScoreUpdateOkMessage& scoreUpdate);

    /// The maximum number of rows between the old and the new rank. Generated dummy rows fill the gap between
    /// the neighbours of both ranks.
    static constexpr int DUMMY_PLAYERS_COUNT = 60;

    std::vector<Ref<LiveEventLeaderboardPosition>> rows;
    int playerOldRank, playerRank; // before and after the round
    /// The indices in `rows` of the hidden rows at the player's old and new rank. The old index is -1 if the row at the
    /// old rank is visible, which can happen if the rank changed by one.
    int playerOldPositionIndex, playerPositionIndex;
    /// The player's rank and score after the round.
    Ref<LiveEventLeaderboardPosition> playerPositionData;
    /// The player who now has the old rank. Their row is hidden until the list starts to scroll. Null if nobody has
    /// taken over the old rank, or if their row is visible from the start.
    Ref<LiveEventLeaderboardPosition> userEqualOldPlayerRankPositionData;

    /// Returns true if the player's rank improved.
    bool isLiftUp() const { return playerRank < playerOldRank; }
    /// Returns true if the rank changed by one.
    bool playerOneRankPlaceDifferenceMode() const { return std::abs(playerRank - playerOldRank) == 1; }
    /// Returns the index of the row at the list's centre before scrolling starts. If the rank changed by one, the
    /// index can be out of range: the list then starts above its first row or below its last one.
    int firstIndex() const;
    /// Returns the number of rows by which the player moves. If `playerOldPositionIndex` is -1, the result can be too
    /// large, which only makes the animation longer.
    int distance() const { return std::abs(playerPositionIndex - playerOldPositionIndex); }
    /// Returns the duration of the scrolling in seconds.
    double animateTime() const;

private:
    using Rows = std::map<int, Ref<LiveEventLeaderboardPosition>>; // by rank

    Rows merge(const protocol::LiveEventScoreUpdateOkMessage& scoreUpdate);
    void fillGap();
    /// Returns the index of the hidden row with this rank, or -1.
    int hiddenIndex(int rank) const;
};
