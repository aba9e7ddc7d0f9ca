// The total contents of several gifts: one quantity for each type of commodity.
#pragma once
#include "game/models/economy/CommodityItem.h"

class AccumulatedGiftContents {
public:
    /// One item for each type, in the order in which the types were first added.
    const std::vector<Ref<CommodityItem>>& contents() const { return contents_; }

    void addCommodityByType(CommodityType type, std::int32_t quantity);
    /// Returns 0 if no gift contained this type.
    std::int32_t getCommodityQuantity(CommodityType type) const;

    /// Adds all the items and returns this object.
    AccumulatedGiftContents& fromCommodityItemMessages(
        const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& messages);

private:
    CommodityItem* find(CommodityType type) const;

    std::vector<Ref<CommodityItem>> contents_;
};
