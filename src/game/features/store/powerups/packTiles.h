// The three designs of a power-up pack tile.
#pragma once
#include "game/features/store/powerups/PowerupPackBase.h"

/// A tile with two tubes: one of normal and one of magic power-ups.
class TubePowerupPack : public PowerupPackBase {
public:
    explicit TubePowerupPack(PowerupPackStoreItem* item);

protected:
    void createIcons() override;
};

/// A tile with one card for each rarity that the pack contains.
class CardPowerupPack : public PowerupPackBase {
public:
    explicit CardPowerupPack(PowerupPackStoreItem* item);

protected:
    void createIcons() override;
};

/// A wide tile with one blister pack for each rarity.
class BlisterPowerupPack : public PowerupPackBase {
public:
    explicit BlisterPowerupPack(PowerupPackStoreItem* item);

protected:
    void createIcons() override;
};
