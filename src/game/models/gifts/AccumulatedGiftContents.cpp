#include "game/models/gifts/AccumulatedGiftContents.h"

CommodityItem* AccumulatedGiftContents::find(CommodityType type) const
{
    const auto found = std::ranges::find(contents_, type, &CommodityItem::type);
    return found == contents_.end() ? nullptr : found->get();
}

void AccumulatedGiftContents::addCommodityByType(CommodityType type, std::int32_t quantity)
{
    if (CommodityItem* item = find(type))
        item->quantity += quantity;
    else
        contents_.push_back(make<CommodityItem>(type, quantity));
}

std::int32_t AccumulatedGiftContents::getCommodityQuantity(CommodityType type) const
{
    const CommodityItem* item = find(type);
    return item ? item->quantity : 0;
}

AccumulatedGiftContents& AccumulatedGiftContents::fromCommodityItemMessages(
    const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& messages)
{
    for (const protocol::CommodityItemMessage& message : messages)
        addCommodityByType(
            getTypeByCommodityItemMessageType(message.type()), std::int32_t(message.quantity()));
    return *this;
}
