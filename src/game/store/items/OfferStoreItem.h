// The store item of an offer, or of one pack of a multipack offer.
#pragma once
#include "game/store/items/StoreItemBase.h"

class OfferStoreItem : public StoreItemBase {
public:
    /// Parses "storeItemId", "price" and "priceType" of an offer or pack record.
    explicit OfferStoreItem(const Value& raw);
    /// Whether a pack record describes something that can be sold.
    static bool checkCorrectRaw(const Value& raw);

    std::int32_t totalQuantity() const override { return 1; }

    /// True if the owner is a pack, false if it is a whole offer.
    bool isItemsPack = false;
    /// The offer or pack that owns this item; set by the owner.
    Weak<Object> data;
};
