#include "host/Leaderboard.h"

#include "host/Accounts.h"

namespace host {

namespace {

    constexpr std::uint64_t LAST_BOT_SCORE = 40;

}

Leaderboard::Leaderboard(const DataSet& data, std::vector<protocol::PlayerMessage> bots)
    : rewards_(data.staticData.tournament_place_rewards().begin(),
          data.staticData.tournament_place_rewards().end())
{
    std::uint64_t place = bots.size();
    for (protocol::PlayerMessage& bot : bots) {
        --place;
        rows_.push_back({std::move(bot), LAST_BOT_SCORE + place * 30 + place * place / 4, true});
    }
}

void Leaderboard::set(const protocol::PlayerMessage& player, std::uint64_t score)
{
    std::erase_if(rows_, [&](const Row& row) { return row.player.player_id() == player.player_id(); });
    // Insert before equal scores, so that the player who just played moves up.
    const auto place = std::ranges::find_if(rows_, [&](const Row& row) { return row.score <= score; });
    rows_.insert(place, {publicRecord(player), score, false});
}

void Leaderboard::refresh(const protocol::PlayerMessage& player)
{
    if (const std::uint32_t rank = rankOf(player.player_id()))
        rows_[rank - 1].player = publicRecord(player);
}

void Leaderboard::letBotsPlay(Dice& dice)
{
    for (Row& row : rows_)
        if (row.bot && dice.below(4) == 0)
            row.score += std::uint64_t(dice.between(20, 400));
    std::ranges::stable_sort(rows_, std::greater(), &Row::score);
}

std::uint32_t Leaderboard::rankOf(std::uint64_t playerId) const
{
    for (std::size_t i = 0; i < rows_.size(); ++i)
        if (rows_[i].player.player_id() == playerId)
            return std::uint32_t(i) + 1;
    return 0;
}

Leaderboard::Position Leaderboard::position(std::uint32_t rank) const
{
    const Row& row = rows_.at(rank - 1);
    Position position;
    *position.mutable_player() = row.player;
    position.set_live_event_score(row.score);
    position.set_live_event_rank(rank);
    if (const auto* league = reward(rank))
        position.set_live_event_league(league->league());
    return position;
}

std::vector<Leaderboard::Position> Leaderboard::positions(std::uint32_t first, std::uint32_t last) const
{
    std::vector<Position> positions;
    for (std::uint32_t rank = std::max(first, 1u); rank <= std::min(last, size()); ++rank)
        positions.push_back(position(rank));
    return positions;
}

const protocol::TournamentPlaceRewardDataMessage* Leaderboard::reward(std::uint32_t rank) const
{
    for (const auto& reward : rewards_) {
        // The range of a relative reward is in percent of the leaderboard's size.
        const std::uint32_t place =
            reward.type() == protocol::RELATIVE ? (100 * rank + size() - 1) / size() : rank;
        if (place >= reward.from() && place <= reward.to())
            return &reward;
    }
    return nullptr;
}

std::uint64_t Leaderboard::scoreFor(std::uint32_t rank, std::uint64_t playerId) const
{
    for (const Row& row : rows_)
        if (row.player.player_id() != playerId && --rank == 0)
            return row.score;
    return 0;
}

}
