// What is in a chest. Its type and its seed decide, together with the pages that the player has completed.
#pragma once
#include "game/models/chests/ChestData.h"
#include "runtime/core/random.h"

struct ChestRewardGenerator {
    static std::vector<ChestPrize> getReward(
        const protocol::ChestDropMessage& drops, std::int32_t seed, std::int32_t chestType);
    /// Any card of that rarity, of the page that the player fills now if it is to be; none when there is no such card.
    static CollectionItem* getCardDrop(std::int32_t rarity, bool explicitForCurrentPage = false);
    /// Draws from the customizer drop list with the next number of `randomizer`; null if the list is empty.
    static Ref<CustomizerItemBase> getCustomizerDrop(ParkMiller& randomizer);
};
