/*
 * Keeps the fetched rows free of gaps, so that a rank is the first row's rank plus the index. The
 * page methods derive the next ranges to request from the two ends of the list, and appendToList()
 * merges the replies, in which rows may be unsorted, repeated or already known.
 */
#include "game/models/tournament/LeaderboardPages.h"

#include "game/logging/sosTrace.h"
#include "game/models/LiveEventLeaderboardPosition.h"

using Position = LiveEventLeaderboardPosition;

int LeaderboardPages::minRankInList() const
{
    return empty() ? -1 : static_cast<Position*>(positionData_->itemAt(0))->rank();
}

int LeaderboardPages::maxRankInList() const
{
    return empty() ? -1 : minRankInList() + positionData_->length() - 1;
}

std::optional<LeaderboardPages::Range> LeaderboardPages::previousPage() const
{
    const int first = minRankInList();
    if (first <= 1)
        return {};
    return Range{std::max(1, first - LEADERBOARD_POSITIONS_COUNT_PER_FETCH), first - 1};
}

std::optional<LeaderboardPages::Range> LeaderboardPages::nextPage() const
{
    const int last = maxRankInList();
    if (empty() || std::uint64_t(last) >= totalListLength_)
        return {};
    // The end is not cut to the leaderboard's length: after rank 290 of 300 this asks for 291 to
    // 315.
    return Range{last + 1, last + LEADERBOARD_POSITIONS_COUNT_PER_FETCH};
}

int LeaderboardPages::appendToList(const protocol::LiveEventLeaderboardsOkMessage& reply)
{
    totalListLength_ = reply.total();
    std::map<int, Ref<Position>> rows;
    for (const auto& message : reply.positions()) {
        const auto row = make<Position>(message);
        if (row->rank() < 1)
            continue;
        // Read before the merge, so the player's rank is updated even if the row is dropped below.
        if (row->ownPosition()) {
            playerRank_ = row->rank();
            playerLeagueName_ = row->league();
        }
        rows[row->rank()] = row;
    }
    if (rows.empty())
        return 0;

    const int first = empty() ? rows.begin()->first : minRankInList();
    ListCollection::Items items = positionData_->items();
    // Overwrites known ranks and appends new ones. An index equal to the size extends the list by
    // one, a larger one would leave a gap.
    for (auto row = rows.lower_bound(first); row != rows.end(); row = rows.erase(row)) {
        const auto index = std::size_t(row->first - first);
        if (index > items.size())
            break;
        items.resize(std::max(items.size(), index + 1));
        items[index] = row->second;
    }
    // Walks down from the first rank until one is missing: for a list from 5 and the rows 2 and 4,
    // it inserts 4 and stops at 3.
    int inserted = 0;
    while (auto row = rows.extract(first - inserted - 1)) {
        items.insert(items.begin(), row.mapped());
        ++inserted;
    }
    if (!rows.empty())
        sosTrace("Dropped " + std::to_string(rows.size())
                + " leaderboard rows that do not join the list, from " + rows.begin()->second->toString(),
            SOSLog::WARNING);
    positionData_->setItems(std::move(items));
    return inserted;
}
