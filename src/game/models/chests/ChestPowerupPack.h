// Power-ups of one rarity, as a chest holds them.
#pragma once
#include "game/models/economy/CommodityItem.h"

struct ChestPowerupPack {
    static ChestPowerupPack create(std::string rarity, PowerupCounts powerupData);
    static ChestPowerupPack createByRarityAndCount(std::string rarity, std::int32_t count);

    /// The texture of the card that stands for it.
    std::string cardTexture() const;

    std::string rarity;
    PowerupCounts powerupData;
    std::int32_t totalQuantity = 0;
};
