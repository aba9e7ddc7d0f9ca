// A group of rewards in an offer, shown as one tile. A pack with a store item is sold on its own.
#pragma once
#include "game/models/economy/CommodityItem.h"
#include "game/store/items/OfferStoreItem.h"

class OfferItem;

class OfferItemsPack : public Object {
public:
    /// PURCHASE_PROGRESS_WAIT lasts from the start of a real-money purchase until the player has seen the rewards.
    enum class PurchaseProgress { NONE, PURCHASE_PROGRESS_WAIT, PURCHASE_PROGRESS_COMPLETE };

    /// `index` is the pack's position in the offer.
    OfferItemsPack(OfferItem* offerItem, std::size_t index);
    void parse(const Value& raw);

    OfferItem* offerItem() const { return offerItem_; }
    std::size_t index() const { return index_; }
    const std::vector<Ref<CommodityItem>>& items() const { return items_; }
    /// The number on the pack's sale badge: 50 for "50% OFF". If it is 0, the pack has no badge.
    double percent() const { return percent_; }
    /// Null for a pack that comes with every purchase of its offer.
    OfferStoreItem* storeItem() const { return storeItem_; }
    /// Returns the key under which the offer's saved data marks this pack as bought: the pack's product id,
    /// or "#" and its index if it has none.
    std::string recordKey() const;

    PurchaseProgress purchaseProgress() const { return purchaseProgress_; }
    void setPurchaseProgress(PurchaseProgress progress);

private:
    Weak<OfferItem> offerItem_;
    std::size_t index_;
    std::vector<Ref<CommodityItem>> items_;
    double percent_ = 0;
    Ref<OfferStoreItem> storeItem_;
    PurchaseProgress purchaseProgress_ = PurchaseProgress::NONE;
};
