#include "game/store/items/OfferStoreItem.h"

#include "game/models/offers/OfferItem.h"
#include "runtime/storage/json.h"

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

StoreItemBase::Rest OfferStoreItem::rest() const
{
    const OfferItem* offer = OfferItem::ownerOf(*this);
    if (!offer)
        return {};
    const std::vector<Ref<CommodityItem>> items = offer->getCommoditiesRewards(OfferItem::packOf(*this));
    Value missing = Value::list();
    for (const CommodityItem* item : items) {
        if (item->type == CommodityType::UNKNOWN)
            return {}; // a newer version of the game may know its type
        if (!item->canBeGranted())
            missing.add(Value::object({{"type", commodityTypeName(item->type)}, {"subType", item->subType},
                {"quantity", item->quantity}}));
    }
    // One unit for each missing item, so that they can arrive one by one. At least one unit pays for the others.
    const std::int32_t price = std::min(std::int32_t(missing.size()), value() - 1);
    if (price <= 0 || missing.size() == items.size())
        return {};
    const Value raw = Value::object({{"id", restId(offer->id)}, {"storeItemId", restId(itemId())},
        {"price", price}, {"showTotalDialog", offer->showTotalDialog},
        {"rewards", Value::list({Value::object({{"items", missing}})})}});
    return {price, jsonText(Value::object({{OfferItem::SETTINGS_KEY, Value::list({raw})}}))};
}

bool OfferStoreItem::checkCorrectRaw(const Value& raw)
{
    const std::string type = raw["priceType"].toText();
    const bool hasPrice = raw["price"].toNumber() > 0;
    if (type == "REAL")
        return hasPrice && !raw["storeItemId"].toText().empty();
    return type == "FREE" || ((type == "CASH" || type == "DUST") && hasPrice);
}
