// The store item of an offer, or of one pack of a multipack offer.
#pragma once
#include "game/store/items/StoreItemBase.h"

class OfferStoreItem : public StoreItemBase {
public:
    /// Parses "storeItemId", "price" and "priceType" of an offer or pack record.
    explicit OfferStoreItem(const Value& raw);
    /// Checks the price of a pack record. Returns true if the pack is free, or if it has a known price type and a price
    /// above 0. A price in real money also needs a "storeItemId".
    static bool checkCorrectRaw(const Value& raw);

    std::string title() const override;
    std::int32_t totalQuantity() const override { return 1; }
    bool canBeGranted() const override;
    Rest rest() const override;

    /// True if `data` is one pack of an offer, false if it is a whole offer.
    bool isItemsPack = false;
    /// The OfferItem or OfferItemsPack that this store item sells. That object creates the store item and sets
    /// `data` and `isItemsPack`.
    Weak<Object> data;
};
