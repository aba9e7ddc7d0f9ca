// A level of the player, and what he gets for reaching it.
#pragma once

struct XPLevel {
    XPLevel() = default;
    explicit XPLevel(const protocol::XpLevelDataMessage& record);

    std::int32_t level = 0;
    std::uint64_t xpCount = 0; // needed in all
    std::vector<protocol::CommodityItemMessage> rewards;
    std::uint32_t cashReward = 0;
    std::uint32_t powerupReward = 0;
};
