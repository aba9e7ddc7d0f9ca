#include "game/models/chests/ChestRewardGenerator.h"

#include "game/GameManager.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/economy/drawCount.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/skinning/SkinningData.h"

// The order of the random draws must not change: a seed must always produce the same contents.

namespace {

std::uint32_t drawQuantity(
    const google::protobuf::RepeatedPtrField<protocol::ChestDropWeightMessage>& weights, ParkMiller& random)
{
    WeightedList<std::int32_t> quantities; // signed, so that values from 2^31 on give nothing
    for (const auto& each : weights)
        quantities.addWeightedItem(std::int32_t(each.quantity()), each.weight());
    return std::uint32_t(std::max(0, quantities.getRandomDrop(random.next()).value_or(0)));
}

std::optional<ChestPowerupPack> drawPack(const char* rarity, const protocol::ChestCommonDropMessage& drop,
    const WeightedPowerupDropList& powerups, ParkMiller& random)
{
    PowerupCounts counts;
    for (std::uint32_t left = drawCount(drawQuantity(drop.weights(), random)); left > 0; --left)
        ++counts[powerups.getRandomDrop(random.next())];
    if (counts.empty())
        return {};
    return ChestPowerupPack::create(rarity, std::move(counts));
}

CollectionItem* drawCard(const protocol::ChestItemsDropMessage& drop, ParkMiller& random)
{
    const CollectionsData* collections = gameManager()->collectionsData();
    const Collection* collection = collections->getCurrentCollection();
    WeightedList<std::int32_t> rarities;
    for (const auto& each : drop.rarity_weights())
        rarities.addWeightedItem(each.type(), each.weight());
    const std::int32_t rarity = rarities.getRandomDrop(random.next()).value_or(0);
    const bool fromCurrentPage = random.next() > collections->completedPageProbabilty();
    CollectionPage* page = collection ? collection->getCurrentPage() : nullptr;
    if (collection && !(fromCurrentPage && page))
        if (CollectionPage* completed = collection->getRandomCompletedPage(random.next()))
            page = completed;
    return page ? page->getRandomCard(rarity, random.next()) : nullptr;
}

}

std::vector<ChestPrize> ChestRewardGenerator::getReward(
    const protocol::ChestDropMessage& drops, std::int32_t seed, std::int32_t chestType)
{
    ParkMiller random{std::uint32_t(seed)};
    std::vector<ChestPrize> prizes;
    if (drops.has_cash_drop())
        if (const std::uint32_t cash = drawQuantity(drops.cash_drop().weights(), random)) {
            protocol::CommodityItemMessage prize;
            prize.set_type(protocol::CASH);
            prize.set_quantity(cash);
            prizes.emplace_back(prize);
        }

    static const WeightedPowerupDropList none;
    const PowerupDropTable* table = gameManager()->powerupModel()->chestDropTable();
    const auto addPack = [&](const char* rarity, bool has, const auto& drop,
                             const WeightedPowerupDropList& powerups) {
        if (!has)
            return;
        if (auto pack = drawPack(rarity, drop, powerups, random))
            prizes.emplace_back(*std::move(pack));
    };
    addPack(Powerup::RARITY_NORMAL, drops.has_normal_powerups_drop(), drops.normal_powerups_drop(),
        table ? table->normalDrop() : none);
    addPack(Powerup::RARITY_MAGIC, drops.has_magic_powerups_drop(), drops.magic_powerups_drop(),
        table ? table->magicDrop() : none);
    addPack(Powerup::RARITY_RARE, drops.has_rare_powerups_drop(), drops.rare_powerups_drop(),
        table ? table->rareDrop() : none);

    if (drops.has_items_drop())
        for (std::uint32_t left = drawCount(drawQuantity(drops.items_drop().quantity_weights(), random));
            left > 0; --left)
            if (CollectionItem* card = drawCard(drops.items_drop(), random))
                prizes.emplace_back(Ref(card));
    if (drops.has_chest_customizer_drop()) {
        SkinningData* skinning = gameManager()->skinningData();
        SkinningData::Items customizers;
        for (std::uint32_t left = drawCount(drawQuantity(drops.chest_customizer_drop().weights(), random));
            left > 0; --left)
            if (const auto customizer = getCustomizerDrop(random))
                customizers.push_back(customizer);
        skinning->handleEventDrop(customizers, chestType);
        prizes.insert(prizes.end(), customizers.begin(), customizers.end());
    }
    return prizes;
}

Ref<CustomizerItemBase> ChestRewardGenerator::getCustomizerDrop(ParkMiller& randomizer)
{
    return gameManager()->skinningData()->dropList().getRandomDrop(randomizer.next()).value_or(nullptr);
}

CollectionItem* ChestRewardGenerator::getCardDrop(std::int32_t rarity, bool explicitForCurrentPage)
{
    const CollectionsData* collections = gameManager()->collectionsData();
    const Collection* collection = collections->getCurrentCollection();
    if (!collection)
        return nullptr;
    CollectionPage* page = nullptr;
    if (explicitForCurrentPage || randomDouble() > collections->completedPageProbabilty())
        page = collection->getCurrentPage();
    if (!page)
        page = collection->getRandomCompletedPage();
    return page ? page->getRandomCard(rarity) : nullptr;
}
