#include "game/store/items/OfferStoreItem.h"

#include "game/models/offers/OfferItem.h"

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

std::string OfferStoreItem::title() const
{
    const OfferItem* offer = OfferItem::ownerOf(*this);
    const OfferItemsPack* pack = OfferItem::packOf(*this);
    return (offer ? offer->title : itemId()) + (pack ? ", pack " + std::to_string(pack->index() + 1) : "");
}

bool OfferStoreItem::canBeGranted() const
{
    const OfferItem* offer = OfferItem::ownerOf(*this);
    return offer
        && std::ranges::all_of(
            offer->getCommoditiesRewards(OfferItem::packOf(*this)), &CommodityItem::canBeGranted);
}

bool OfferStoreItem::checkCorrectRaw(const Value& raw)
{
    const std::string type = raw["priceType"].toText();
    const bool hasPrice = raw["price"].toNumber() > 0;
    if (type == "REAL")
        return hasPrice && !raw["storeItemId"].toText().empty();
    return type == "FREE" || ((type == "CASH" || type == "DUST") && hasPrice);
}
