#include "game/features/store/powerups/packTiles.h"

#include "game/ui/addViews.h"
#include "runtime/core/angle.h"

namespace {

constexpr double NARROW_WIDTH = 248, WIDE_WIDTH = 505;

struct CardPlace {
    Point centre;
    double tiltDegrees;
};

std::vector<CardPlace> cardPlaces(std::size_t count, bool sale)
{
    constexpr double middle = NARROW_WIDTH / 2;
    const double pairY = sale ? 68 : 113;
    const CardPlace left{{middle - 54, pairY}, -9}, right{{middle + 48, pairY}, 9};
    if (count <= 1)
        return {{{middle, 113}, 0}};
    if (count == 2)
        return {left, right};
    if (sale)
        return {left, right, {{middle, 162}, 0}};
    return {{{middle - 64, 124}, -9}, {{middle + 2, 100}, 0}, {{middle + 66, 124}, 9}};
}

}

TubePowerupPack::TubePowerupPack(PowerupPackStoreItem* item) : PowerupPackBase(item, {NARROW_WIDTH}) { }

void TubePowerupPack::createIcons()
{
    const auto addTube = [this](Rarity rarity, const char* texture, const Slot& slot) {
        View* tube = addIconHolder(rarity, slot);
        addIcon(tube, texture, {});
        addQuantityLabel(tube, rarity, {2, -6}, 42)->setRotation(radians(10));
        addOldQuantity(tube, rarity, {-4, -42});
    };
    addTube(NORMAL, "store/powerups/tube_green", {{72, 113}, 0, 0.1, 0, 0.1});
    addTube(MAGIC, "store/powerups/tube_blue", {{174, 113}, 0, 0.2, 0.2, 0.1});
}

CardPowerupPack::CardPowerupPack(PowerupPackStoreItem* item)
    : PowerupPackBase(
          item, {.width = NARROW_WIDTH, .fallbackSourcePoint = {110, 113}, .rarityDelays = {0.2, 0, 0.2}})
{
}

void CardPowerupPack::createIcons()
{
    constexpr std::array textures{
        "store/powerups/card_green", "store/powerups/card_blue", "store/powerups/card_yellow"};
    constexpr std::array buyDelays{0.2, 0.0, 0.3}, buyHolds{0.1, 0.3, 0.1}; // by place

    std::vector<Rarity> rarities{NORMAL, MAGIC, RARE};
    std::erase_if(rarities, [this](Rarity rarity) { return !quantity(rarity); });
    const std::size_t count = rarities.size();
    const bool sale = powerupPackStoreItem()->hasSale();
    const std::vector<CardPlace> places = cardPlaces(count, sale);
    for (std::size_t i = 0; i < count; ++i) {
        const Rarity rarity = rarities[i];
        View* card = addIconHolder(rarity,
            {places[i].centre, radians(places[i].tiltDegrees), double(count - i + 1) * 0.1, buyDelays[i],
                buyHolds[i]});
        addIcon(card, textures[rarity], {})->setRotation(radians(rarity == MAGIC ? -9 : 9));
        // Place the quantity where no other card covers it.
        addQuantityLabel(card, rarity, {count == 3 && !sale ? -20.0 : 24.0, sale && i < 2 ? 10.0 : 34.0}, 38);
        addOldQuantity(card, rarity, {-22, -30});
    }
}

BlisterPowerupPack::BlisterPowerupPack(PowerupPackStoreItem* item)
    : PowerupPackBase(item, {.width = WIDE_WIDTH, .saleBadgeBaseY = 19})
{
}

void BlisterPowerupPack::createIcons()
{
    constexpr std::array textures{
        "store/powerups/set_green", "store/powerups/set_blue", "store/powerups/set_orange"};
    for (const Rarity rarity : {NORMAL, MAGIC, RARE}) {
        const double side = double(rarity) - 1;
        View* blister = addIconHolder(rarity,
            {{WIDE_WIDTH / 2 + 154 * side, rarity == MAGIC ? 112.0 : 132.0}, 0.1 * side, 0.2 + 0.1 * side,
                getRarityDelay(rarity), 0.1});
        addIcon(blister, textures[rarity], {});
        addQuantityLabel(blister, rarity, {14, 52}, 48);
        addOldQuantity(blister, rarity, {-32, 16});
    }
}
