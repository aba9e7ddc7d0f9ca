// A player level and the rewards for reaching it.
#pragma once

struct XPLevel {
    XPLevel() = default;
    explicit XPLevel(const protocol::XpLevelDataMessage& record);

    std::int32_t level = 0;
    std::uint64_t xpCount = 0; // the total XP required
    std::vector<protocol::CommodityItemMessage> rewards;
    std::uint32_t cashReward = 0; // the cash in `rewards`
    std::uint32_t powerupReward = 0; // the number of power-ups in `rewards`
};
