// The players of a tournament who share a reward for their places.
#pragma once

struct LeagueData {
    std::string name;
    std::vector<protocol::CommodityItemMessage> rewards;
    std::string description;

    static LeagueData fromTournamentPlaceRewardDataMessage(
        const protocol::TournamentPlaceRewardDataMessage& record)
    {
        return {record.league(), {record.prizes().begin(), record.prizes().end()}, record.description()};
    }
};
