// The power-up purchase animation: particles ("orbs") fly from the bought pack to the icons of the
// player's power-ups on the same tab, whose counts go up as the orbs land.
#pragma once
#include "game/models/economy/CommodityItem.h"
#include "runtime/drawing/Geometry.h"

class PowerupIcon;
class PowerupPackBase;
class PowerupsStoreContent;

class PowerupBuyAnimator : public Object {
public:
    static constexpr int MIN_PARTICLES_COUNT = 18, MAX_PARTICLES_COUNT = 80;
    static constexpr double PARTICLES_VS_POWERUPS_COEFFICIENT = 0.7; // orbs for each power-up

    explicit PowerupBuyAnimator(PowerupsStoreContent* powerupsStoreContent);

    /// `powerupList` has the power-ups that the player received. If the tab is destroyed meanwhile, the
    /// animation ends.
    void animate(const PowerupPackBase& pack, const PowerupCounts& powerupList);

    /// Returns the number of orbs for each entry of the list, in the same order. Returns an empty vector if the list
    /// contains no power-ups.
    static std::vector<int> shareOrbs(const PowerupCounts& powerupList);

private:
    struct Flight {
        const char* texture;
        Point from, to; // in the animation layer
        Weak<PowerupIcon> icon;
        std::int32_t quantity;
    };

    void fly(const Flight& flight);

    Weak<PowerupsStoreContent> content_;
};
