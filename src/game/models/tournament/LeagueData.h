// A league: a range of tournament ranks that share the same rewards.
#pragma once

struct LeagueData {
    std::string name;
    std::vector<protocol::CommodityItemMessage> rewards;
    std::string description; // such as "TOP 10 %"

    static LeagueData fromTournamentPlaceRewardDataMessage(
        const protocol::TournamentPlaceRewardDataMessage& record)
    {
        return {record.league(), {record.prizes().begin(), record.prizes().end()}, record.description()};
    }
};
