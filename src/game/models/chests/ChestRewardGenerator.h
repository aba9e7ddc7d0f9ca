// Derives a chest's prizes from its drop table, its seed and the player's completed collection pages.
#pragma once
#include "game/models/chests/ChestData.h"
#include "runtime/core/random.h"

struct ChestRewardGenerator {
    /// The seed determines the prizes, except for one customizer that is drawn at random during a limited-time event
    /// (see SkinningData::handleEventDrop()). `chestType` is a protocol::ChestType.
    static std::vector<ChestPrize> getReward(
        const protocol::ChestDropMessage& drops, std::int32_t seed, std::int32_t chestType);
    /// Returns a random card of this rarity from the current tournament's collection, or null if there is none.
    /// Used for scripted chests (see ChestData::fillChest()), not by getReward(). `rarity` is a protocol::CardType, or
    /// -1 for any. The card is from the collection's current page, the first one whose reward the player has not
    /// claimed. If there is no current page, or with a probability set by the server, the card is from a random
    /// completed page. `explicitForCurrentPage` sets this probability to 0.
    static CollectionItem* getCardDrop(std::int32_t rarity, bool explicitForCurrentPage = false);
    /// Draws a customizer from SkinningData::dropList() with the next number of `randomizer`. Returns null if that list
    /// is empty.
    static Ref<CustomizerItemBase> getCustomizerDrop(ParkMiller& randomizer);
};
