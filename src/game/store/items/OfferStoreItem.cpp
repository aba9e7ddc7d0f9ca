#include "game/store/items/OfferStoreItem.h"

namespace {

Price parsePrice(const Value& raw)
{
    Price price;
    price.parse(raw);
    return price;
}

}

OfferStoreItem::OfferStoreItem(const Value& raw) : StoreItemBase(raw["storeItemId"].toText(), parsePrice(raw))
{
}

bool OfferStoreItem::checkCorrectRaw(const Value& raw)
{
    const std::string type = raw["priceType"].toText();
    const bool hasPrice = raw["price"].toNumber() > 0;
    if (type == "REAL")
        return hasPrice && !raw["storeItemId"].toText().empty();
    return type == "FREE" || ((type == "CASH" || type == "DUST") && hasPrice);
}
