// The part of the tournament's leaderboard that has been fetched: consecutive ranks that grow at both ends.
#pragma once
#include "runtime/controls/ListCollection.h"

class LeaderboardPages : public Object {
public:
    static constexpr int LEADERBOARD_POSITIONS_COUNT_PER_FETCH = 25;

    /// Ranks, both inclusive. The default asks for the rows around the player.
    struct Range {
        int from = -1, to = -1;
        bool operator==(const Range&) const = default;
    };

    /// Holds one LiveEventLeaderboardPosition per rank, in ascending order.
    ListCollection* positionData() const { return positionData_; }
    bool empty() const { return positionData_->length() == 0; }
    // -1 while the list is empty.
    int minRankInList() const;
    int maxRankInList() const;

    /// -1 until a reply has held the player's row. Rank and league survive clear().
    int playerRank() const { return playerRank_; }
    const std::string& playerLeagueName() const { return playerLeagueName_; }

    // Empty if the list is empty or already reaches that end of the leaderboard.
    std::optional<Range> previousPage() const;
    std::optional<Range> nextPage() const;

    /// Merges a reply and returns the number of rows inserted in front. Rows that would leave a gap are dropped.
    int appendToList(const protocol::LiveEventLeaderboardsOkMessage& reply);
    void clear() { positionData_->setItems({}); }

private:
    Ref<ListCollection> positionData_ = make<ListCollection>();
    std::uint64_t totalListLength_ = 0;
    int playerRank_ = -1;
    std::string playerLeagueName_;
};
