#include "game/features/inventory/InventoryItemRenderer.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/inventory/InventoryScreen.h"
#include "game/models/skinning/SkinningData.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "runtime/core/Clock.h"

void InventoryItemRenderer::setItem(CustomizerItemBase* item)
{
    if (item == item_)
        return;
    changeCard();
    item_ = item;
    if (item_)
        item_->setAwaitBurn(false); // the burn animation is only for a tile that already showed the card
    if (selectionFrame_)
        std::exchange(selectionFrame_, nullptr)->destroy();
}

ImageAsset* InventoryItemRenderer::cardAsset() const
{
    const bool isPlaceholder = !item_ || item_->sourceAssetPath().empty();
    return isPlaceholder ? nullptr : item_->uiAsset();
}

std::string InventoryItemRenderer::countLabelText() const
{
    if (item_ && item_->defaultItem())
        return "DEFAULT";
    return "X " + (item_ ? std::to_string(item_->quantity()) : "");
}

ImageAssetContainer::Source InventoryItemRenderer::cardBackSource() const
{
    return commonTexture("dialogs/inventory_card_cover");
}

View* InventoryItemRenderer::burnAnimationContainer() const
{
    return DialogsManager::instance()->getDialogByClass<InventoryScreen>();
}

void InventoryItemRenderer::commitData()
{
    CardItemRenderer::commitData();
    updateSelected();
}

bool InventoryItemRenderer::isSelectedView() const
{
    return selectionFrame_ && selectionFrame_->state() != CardSelectorView::STATE_HIDE;
}

void InventoryItemRenderer::updateSelected()
{
    const bool selected = hasItem() && gameManager()->skinningData()->checkSelected(item_);
    if (selected && !selectionFrame_) {
        selectionFrame_ = addChild(make<CardSelectorView>(138 * pxScale(), 172 * pxScale()));
        selectionFrame_->setY(-3 * pxScale());
        selectionFrame_->setTouchable(false);
    }
    if (selectionFrame_)
        selectionFrame_->setState(selected ? CardSelectorView::STATE_SHOW : CardSelectorView::STATE_HIDE);
}

void InventoryItemRenderer::showCardBurn(bool isLast)
{
    CardItemRenderer::showCardBurn(isLast);
    if (!isSelectedView() || isLast)
        return;
    animationClock.removeTweens(selectionFrame_);
    animationClock.tween(selectionFrame_, 0.3).to(ALPHA, 0).after(0.2);
}

void InventoryItemRenderer::handler_daubCardSplashAnimationComplete()
{
    CardItemRenderer::handler_daubCardSplashAnimationComplete();
    // Restore the frame even if the item is no longer selected. It is reused for the next selection.
    if (selectionFrame_)
        animationClock.tween(selectionFrame_, 0.3).to(ALPHA, 1).after(0.6);
}
