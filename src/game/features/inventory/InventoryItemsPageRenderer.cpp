#include "game/features/inventory/InventoryItemsPageRenderer.h"

#include "game/GameManager.h"
#include "game/features/inventory/InventoryItemRenderer.h"
#include "game/features/inventory/InventoryItemsPage.h"
#include "game/models/skinning/SkinningData.h"

void InventoryItemsPageRenderer::initialize()
{
    CardPageRenderer::initialize();
    for (const auto& event : {SkinningData::EVENT_CARD_SKIN_CHANGED, SkinningData::EVENT_DAUBER_SKIN_CHANGED,
             SkinningData::EVENT_VOICEOVER_CHANGED})
        gameManager()->skinningData()->addEventListener(
            event, {this, &InventoryItemsPageRenderer::updateSelected});
}

Ref<CardItemRenderer> InventoryItemsPageRenderer::createTile()
{
    return make<InventoryItemRenderer>();
}

void InventoryItemsPageRenderer::fillTile(CardItemRenderer* tile)
{
    const auto* page = dataAs<InventoryItemsPage>();
    const bool filled = page && tile->index() < page->length();
    static_cast<InventoryItemRenderer*>(tile)->setItem(
        filled ? page->items()[std::size_t(tile->index())].get() : nullptr);
}

void InventoryItemsPageRenderer::updateSelected()
{
    for (CardItemRenderer* tile : itemRenderers())
        static_cast<InventoryItemRenderer*>(tile)->updateSelected();
}
