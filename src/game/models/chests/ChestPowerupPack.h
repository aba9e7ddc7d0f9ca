// A chest prize: several power-ups of one rarity (normal, magic or rare), shown as one card.
#pragma once
#include "game/models/economy/CommodityItem.h"

struct ChestPowerupPack {
    static ChestPowerupPack create(std::string rarity, PowerupCounts powerupData);
    /// Draws `count` random power-ups of this rarity.
    static ChestPowerupPack createByRarityAndCount(std::string rarity, std::int32_t count);

    /// Returns the texture name of the pack's card.
    std::string cardTexture() const;

    std::string rarity;
    PowerupCounts powerupData;
    std::int32_t totalQuantity = 0; // of all power-ups in the pack
};
