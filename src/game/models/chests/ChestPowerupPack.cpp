#include "game/models/chests/ChestPowerupPack.h"

#include "game/models/powerups/PowerupModel.h"

ChestPowerupPack ChestPowerupPack::create(std::string rarity, PowerupCounts powerupData)
{
    const std::int32_t total = totalOf(powerupData);
    return {std::move(rarity), std::move(powerupData), total};
}

ChestPowerupPack ChestPowerupPack::createByRarityAndCount(std::string rarity, std::int32_t count)
{
    PowerupCounts powerups = PowerupModel::createByRarityAndCount(rarity, count);
    return create(std::move(rarity), std::move(powerups));
}

std::string ChestPowerupPack::cardTexture() const
{
    return Powerup::getCardTexture(rarity);
}
