// The live event: who has how many points, and who stands on which place.
#pragma once
#include "host/DataSet.h"
#include "host/Dice.h"

namespace host {

class Leaderboard {
public:
    using Position = protocol::LiveEventLeaderboardPositionMessage;

    /// `bots` are there from the start, the first of them with the most points.
    Leaderboard(const DataSet& data, std::vector<protocol::PlayerMessage> bots);

    void set(const protocol::PlayerMessage& player, std::uint64_t score);
    /// All others may have earned something too.
    void letBotsPlay(Dice& dice);

    std::uint32_t size() const { return std::uint32_t(rows_.size()); }
    /// 0 for who has no points yet.
    std::uint32_t rankOf(std::uint64_t playerId) const;
    Position position(std::uint32_t rank) const;
    std::vector<Position> positions(std::uint32_t first, std::uint32_t last) const;
    /// What the league of that place pays.
    const protocol::TournamentPlaceRewardDataMessage* reward(std::uint32_t rank) const;
    /// Points with which the player stands on that place.
    std::uint64_t scoreFor(std::uint32_t rank, std::uint64_t playerId) const;

private:
    struct Row {
        protocol::PlayerMessage player;
        std::uint64_t score;
        bool bot;
    };

    std::vector<protocol::TournamentPlaceRewardDataMessage> rewards_;
    std::vector<Row> rows_; // by points
};

}
