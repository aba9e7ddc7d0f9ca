// A chest prize: power-ups of one rarity.
#pragma once
#include "game/models/economy/CommodityItem.h"

struct ChestPowerupPack {
    static ChestPowerupPack create(std::string rarity, PowerupCounts powerupData);
    static ChestPowerupPack createByRarityAndCount(std::string rarity, std::int32_t count);

    /// Returns the texture name of the pack's card.
    std::string cardTexture() const;

    std::string rarity;
    PowerupCounts powerupData;
    std::int32_t totalQuantity = 0;
};
