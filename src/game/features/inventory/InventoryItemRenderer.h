// The tile of one customizer in the inventory. A frame marks the one that the player has selected for use.
#pragma once
#include "game/features/collections/cards/CardItemRenderer.h"
#include "game/models/skinning/CustomizerItemBase.h"
#include "game/ui/widgets/CardSelectorView.h"

class InventoryItemRenderer : public CardItemRenderer {
public:
    CustomizerItemBase* item() const { return item_; }
    void setItem(CustomizerItemBase* item);
    /// Shows or hides the frame. Call it when the selection has changed.
    void updateSelected();

    Ref<ICardData> cardItem() const override { return item_; }
    ImageAsset* cardAsset() const override;
    /// Whether the frame is shown.
    bool isSelectedView() const override;

protected:
    bool hasItem() const override { return item_ && item_->quantity() > 0; }
    /// Wider for a default item, which shows the word "DEFAULT" instead of a count.
    double countBackgroundWidth() const override { return item_ && item_->defaultItem() ? 128 : 66; }
    std::string countLabelText() const override;
    ImageAssetContainer::Source cardBackSource() const override;
    View* burnAnimationContainer() const override;

    void commitData() override;
    void showCardBurn(bool isLast) override;
    void handler_daubCardSplashAnimationComplete() override; // called when the burn animation has finished

private:
    Ref<CustomizerItemBase> item_;
    Ref<CardSelectorView> selectionFrame_;
};
