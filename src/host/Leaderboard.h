// The ranking of a tournament.
#pragma once
#include "host/DataSet.h"
#include "host/Dice.h"

namespace host {

class Leaderboard {
public:
    using Position = protocol::LiveEventLeaderboardPositionMessage;

    /// `bots` are the initial rows, best first.
    Leaderboard(const DataSet& data, std::vector<protocol::PlayerMessage> bots);

    /// Sets the player's score and moves them to the matching rank.
    void set(const protocol::PlayerMessage& player, std::uint64_t score);
    /// Updates the public data of a ranked player, such as the social network id, without moving them.
    void refresh(const protocol::PlayerMessage& player);
    /// Adds random points to the bots.
    void letBotsPlay(Dice& dice);

    std::uint32_t size() const { return std::uint32_t(rows_.size()); }
    /// Returns 0 for a player without a score.
    std::uint32_t rankOf(std::uint64_t playerId) const;
    /// Returns the row at a rank. Ranks count from 1.
    Position position(std::uint32_t rank) const;
    /// Returns the rows from rank `first` to rank `last`, both included.
    std::vector<Position> positions(std::uint32_t first, std::uint32_t last) const;
    /// Returns the table row with the prize and the league ("1st", "gold" and so on) of a rank, or null.
    const protocol::TournamentPlaceRewardDataMessage* reward(std::uint32_t rank) const;
    /// Returns a score that puts the player at this rank.
    std::uint64_t scoreFor(std::uint32_t rank, std::uint64_t playerId) const;

private:
    struct Row {
        protocol::PlayerMessage player;
        std::uint64_t score;
        bool bot;
    };

    std::vector<protocol::TournamentPlaceRewardDataMessage> rewards_;
    std::vector<Row> rows_; // sorted by score
};

}
