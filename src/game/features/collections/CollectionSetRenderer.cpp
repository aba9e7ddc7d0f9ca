#include "game/features/collections/CollectionSetRenderer.h"

#include "game/features/collections/CollectionItemRenderer.h"
#include "game/models/collections/CollectionPage.h"

Ref<CardItemRenderer> CollectionSetRenderer::createTile()
{
    return make<CollectionItemRenderer>();
}

void CollectionSetRenderer::fillTile(CardItemRenderer* tile)
{
    const auto* page = dataAs<CollectionPage>();
    const auto slot = std::size_t(tile->index());
    static_cast<CollectionItemRenderer*>(tile)->setItem(
        page && slot < page->items().size() ? page->items()[slot].get() : nullptr);
}
