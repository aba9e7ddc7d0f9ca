#include "game/store/items/ChestStoreItem.h"

#include "game/logging/sosTrace.h"

ChestStoreItem::ChestStoreItem(const Value& raw) : StoreItemBase(raw, readPriceType(raw, protocol::REAL))
{
    if (raw["priceType"].toText().empty())
        sosTrace("Could not read chest price type", SOSLog::ERROR);
}
