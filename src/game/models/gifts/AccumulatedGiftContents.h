// Collected commodities, summed by type.
#pragma once
#include "game/models/economy/CommodityItem.h"

class AccumulatedGiftContents {
public:
    /// One item for each type, in the order in which the types were first added.
    const std::vector<Ref<CommodityItem>>& contents() const { return contents_; }

    /// Adds to the quantity of the type.
    void addCommodityByType(const std::string& type, std::int32_t quantity);
    std::int32_t getCommodityQuantity(std::string_view type) const;

    /// Adds all the items and returns this object.
    AccumulatedGiftContents& fromCommodityItemMessages(
        const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& messages);

private:
    CommodityItem* find(std::string_view type) const;

    std::vector<Ref<CommodityItem>> contents_;
};
