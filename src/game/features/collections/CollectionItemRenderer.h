// The tile of one collection card, in the grid of a page (CollectionSetRenderer).
#pragma once
#include "game/features/collections/cards/CardItemRenderer.h"
#include "game/models/collections/CollectionItem.h"

class CollectionItemRenderer : public CardItemRenderer {
public:
    CollectionItem* item() const { return item_; }
    void setItem(CollectionItem* item);

    Ref<ICardData> cardItem() const override { return item_; }
    ImageAsset* cardAsset() const override { return item_ ? item_->image() : nullptr; }

protected:
    bool hasItem() const override { return item_ && item_->owned(); }
    double countBackgroundWidth() const override { return 68; }
    std::string countLabelText() const override;
    ImageAssetContainer::Source cardBackSource() const override;
    View* burnAnimationContainer() const override;
    void commitData() override;

private:
    Ref<CollectionItem> item_;
};
