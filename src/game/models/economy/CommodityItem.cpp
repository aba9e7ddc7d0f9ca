#include "game/models/economy/CommodityItem.h"

#include "game/models/collections/ICardData.h"
#include "runtime/core/addCounts.h"

std::int32_t totalOf(const PowerupCounts& counts)
{
    std::int32_t total = 0;
    for (const auto& [name, count] : counts)
        total = addCounts(total, count);
    return total;
}

Ref<CommodityItem> CommodityItem::create(CommodityType type, std::string subType, std::int32_t quantity)
{
    auto item = make<CommodityItem>(type, quantity);
    item->subType = std::move(subType);
    return item;
}

Ref<CommodityItem> CommodityItem::createFromRaw(const Value& raw, bool emptyCheck)
{
    if (emptyCheck && raw["type"].toText().empty())
        return nullptr;
    auto item = make<CommodityItem>(CommodityType::UNKNOWN, 0);
    item->parse(raw);
    return item;
}

void CommodityItem::parse(const Value& raw)
{
    if (!raw.isPresent())
        return;
    type = parseCommodityType(raw["type"].toText());
    subType = raw["subType"].toText();
    quantity = raw.has("quantity") ? std::max(0, raw["quantity"].toInt32()) : 1;
}

Ref<CommodityItem> CommodityItem::clone() const
{
    auto copy = create(type, subType, quantity);
    copy->data = data;
    return copy;
}

std::string CommodityItem::toString() const
{
    return "[CommodityItem type=" + commodityTypeName(type) + " quantity=" + std::to_string(quantity) + "]";
}
