// What happens to the player's collections.
#pragma once
#include "game/models/universal/CommodityItem.h"
#include "game/utils/analytics/DDNAEvent.h"

class CollectionPage;

/// With the prizes; the power-ups are those that he has drawn.
struct DDNACollectionPageCompleted : DDNAEvent {
    DDNACollectionPageCompleted(const CollectionPage& collectionPage, const PowerupCounts& powerupDropResult);
};
