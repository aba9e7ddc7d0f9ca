// The outcome of a round, for the results screen. When the screen opens, all rewards have been credited, and the player's
// cards and the called numbers have been cleared: add what it needs of them here.
#pragma once

struct RoundResults {
    protocol::RoundOverMessage roundOver;
    /// The player's new place in the tournament. Empty until the server has sent it.
    std::optional<protocol::LiveEventScoreUpdateOkMessage> scoreUpdate;
    std::uint32_t xpEarned = 0;
    /// Level-up rewards: cash first, then power-ups.
    std::vector<protocol::CommodityItemMessage> levelRewards;
    /// The player won a chest but has no free slot.
    bool noEmptyChestSlot = false;
};
