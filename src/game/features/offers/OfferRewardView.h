// One reward in the tile of an offer's pack: its image and its quantity.
#pragma once
#include "game/models/economy/CommodityItem.h"
#include "game/models/economy/ValueDataTable.h"
#include "runtime/display/View.h"

/// Centred on its origin.
class OfferRewardView : public View {
public:
    /// `cashTextureTable` selects the image of a cash reward by its amount (see CashIconType). `smallSize` is for
    /// packs of three or more rewards.
    OfferRewardView(CommodityItem* item, const ValueDataTable& cashTextureTable, bool smallSize = false);

    CommodityItem* item() const { return item_; }
    /// Whether the reward is cash with a large image: a case, a bag or a safe.
    bool isBigCash() const { return isBigCash_; }

private:
    void addReward(const ValueDataTable& cashTextureTable);
    void addCash(int iconType);
    void addCustomizerSet();
    void addCard(Ref<View> image);
    void addQuantityAtCorner(Point corner, double width);

    const Ref<CommodityItem> item_;
    const bool smallSize_;
    bool isBigCash_ = false;
};
