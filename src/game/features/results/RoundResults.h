// How a round has ended for the player, as the results show it. All of it is his already.
#pragma once

struct RoundResults {
    protocol::RoundOverMessage roundOver;
    /// None while the server has not answered yet.
    std::optional<protocol::LiveEventScoreUpdateOkMessage> scoreUpdate;
    std::uint32_t xpEarned = 0;
    /// Cash and power-ups for new levels, in this order.
    std::vector<protocol::CommodityItemMessage> levelRewards;
    /// He has won a chest, and has no place for it.
    bool noEmptyChestSlot = false;
};
