#include "game/store/items/ChestStoreItem.h"

#include "game/GameManager.h"
#include "game/logging/sosTrace.h"
#include "game/models/chests/ChestsData.h"

ChestStoreItem::ChestStoreItem(const Value& raw) : StoreItemBase(raw, readPriceType(raw, protocol::REAL))
{
    if (raw["priceType"].toText().empty())
        sosTrace("Could not read chest price type", SOSLog::ERROR);
}

bool ChestStoreItem::canBeGranted() const
{
    return gameManager()->chestsData()->getDropByType(protocol::PREMIUM);
}
