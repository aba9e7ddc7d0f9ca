// The fetched part of the tournament leaderboard: a range of consecutive ranks, extended page by page at
// either end.
#pragma once
#include "runtime/controls/ListCollection.h"

class LeaderboardPages : public Object {
public:
    static constexpr int LEADERBOARD_POSITIONS_COUNT_PER_FETCH = 25;

    /// Ranks, both inclusive. The best rank is 1. The default asks for the rows around the player.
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

    /// -1 until a server reply has included the player's row. clear() does not reset the rank or the league.
    int playerRank() const { return playerRank_; }
    const std::string& playerLeagueName() const { return playerLeagueName_; }

    // The ranks to fetch next; nullopt if the list is empty or already reaches that end of the leaderboard.
    std::optional<Range> previousPage() const;
    std::optional<Range> nextPage() const;

    /// Adds the rows of a reply to the list. Rows that would leave a gap are dropped. Returns how many rows were added
    /// at the front of the list, or 0 if the list was empty.
    int appendToList(const protocol::LiveEventLeaderboardsOkMessage& reply);
    void clear() { positionData_->setItems({}); }

private:
    Ref<ListCollection> positionData_ = make<ListCollection>();
    std::uint64_t totalListLength_ = 0;
    int playerRank_ = -1;
    std::string playerLeagueName_;
};
