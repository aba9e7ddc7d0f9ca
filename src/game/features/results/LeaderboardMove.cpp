#include "game/features/results/LeaderboardMove.h"

namespace {

using Position = LiveEventLeaderboardPosition;

Ref<Position> hiddenRow(const protocol::LiveEventLeaderboardPositionMessage& message)
{
    auto row = make<Position>(message);
    row->setHidden(true);
    return row;
}

}

LeaderboardMove::LeaderboardMove(const protocol::LiveEventScoreUpdateOkMessage& scoreUpdate)
{
    for (auto& [rank, row] : merge(scoreUpdate))
        rows.push_back(row);
    if (playerRank != playerOldRank)
        fillGap();
    playerOldPositionIndex = hiddenIndex(playerOldRank);
    playerPositionIndex = hiddenIndex(playerRank);
}

// If several entries have the same rank, the first one added is kept. Only the entry at the player's old rank can be
// replaced.
LeaderboardMove::Rows LeaderboardMove::merge(const protocol::LiveEventScoreUpdateOkMessage& scoreUpdate)
{
    const auto old = hiddenRow(scoreUpdate.old_position());
    playerPositionData = hiddenRow(scoreUpdate.current_position());
    playerOldRank = old->rank();
    playerRank = playerPositionData->rank();

    Rows merged{{playerOldRank, old}};
    merged.emplace(playerRank, playerPositionData);
    for (const auto& neighbour : scoreUpdate.current_neighbours()) {
        auto row = make<Position>(neighbour);
        if (playerOneRankPlaceDifferenceMode() && row->rank() == playerOldRank)
            merged[playerOldRank] = row;
        else
            merged.emplace(row->rank(), row);
    }
    for (const auto& neighbour : scoreUpdate.old_neighbours()) {
        auto row = make<Position>(neighbour);
        if (row->rank() == playerOldRank) {
            row->setHidden(true);
            merged[playerOldRank] = userEqualOldPlayerRankPositionData = row;
        } else {
            merged.emplace(row->rank(), row);
        }
    }
    return merged;
}

// The server sends only the neighbours of both ranks. Dummy rows fill the gap; they scroll by too fast to be read.
void LeaderboardMove::fillGap()
{
    const auto indexOf = [this](int rank) { return std::ranges::find(rows, rank, &Position::rank); };
    const auto [first, last] = std::minmax({indexOf(playerOldRank), indexOf(playerRank)});
    auto above = first;
    int gap = 0;
    for (auto row = first; row != last; ++row)
        if (const int missing = (*std::next(row))->rank() - (*row)->rank() - 1; missing > gap) {
            gap = missing;
            above = row;
        }
    const int count = std::min(gap, DUMMY_PLAYERS_COUNT - int(last - first));
    const double score = std::floor((*above)->score());
    const int rank = (*above)->rank();
    std::vector<Ref<Position>> fillers;
    for (int i = 1; i <= count; ++i) {
        auto filler = make<Position>();
        filler->setRank(rank + i);
        filler->setScore(std::max(score - i, 0.0));
        fillers.push_back(filler);
    }
    rows.insert(std::next(above), fillers.begin(), fillers.end());
}

int LeaderboardMove::hiddenIndex(int rank) const
{
    const auto found = std::ranges::find_if(
        rows, [rank](const Ref<Position>& row) { return row->hidden() && row->rank() == rank; });
    return found == rows.end() ? -1 : int(found - rows.begin());
}

int LeaderboardMove::firstIndex() const
{
    if (playerOldPositionIndex == 0 && playerPositionIndex == 0)
        return 1; // the list is at its top, where the second row is centred
    if (!playerOneRankPlaceDifferenceMode())
        return playerOldPositionIndex;
    return playerOldPositionIndex + (playerOldPositionIndex < playerPositionIndex ? -1 : 1);
}

double LeaderboardMove::animateTime() const
{
    const int rows = distance();
    const double time = rows <= 2 ? 0.6 : rows <= 6 ? 0.9 : rows <= 20 ? 1.5 : rows <= 50 ? 2 : 2.5;
    return isLiftUp() ? time : time / 1.5;
}
