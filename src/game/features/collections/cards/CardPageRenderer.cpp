#include "game/features/collections/cards/CardPageRenderer.h"

#include "game/core/LayoutHelper.h"
#include "game/models/collections/CollectionPage.h"

double CardPageRenderer::getXForIndex(int slot) const
{
    return (slot % COLUMNS * 218 + firstColumnX_) * pxScale();
}

double CardPageRenderer::getYForIndex(int slot)
{
    const int row = slot / COLUMNS;
    return (row * 261 + 124) * pxScale();
}

void CardPageRenderer::setData(Ref<Object> data)
{
    if (data == this->data())
        return;
    if (auto* page = dataAs<EventDispatcher>()) {
        page->removeEventListener(CollectionPage::HIDE_ITEM, {this, &CardPageRenderer::onHideItem});
        page->removeEventListener(CollectionPage::SHOW_ITEM, {this, &CardPageRenderer::onShowItem});
    }
    ListItemRenderer::setData(std::move(data));
    if (auto* page = dataAs<EventDispatcher>()) {
        page->addEventListener(CollectionPage::HIDE_ITEM, {this, &CardPageRenderer::onHideItem});
        page->addEventListener(CollectionPage::SHOW_ITEM, {this, &CardPageRenderer::onShowItem});
    }
}

void CardPageRenderer::initialize()
{
    for (int slot = 0; slot < SLOTS; ++slot) {
        CardItemRenderer* tile = addChild(createTile());
        tile->setIndex(slot);
        tile->setPosition(getXForIndex(slot), getYForIndex(slot));
        tile->addEventListener(
            TRIGGERED, {this, [this, tile] { dispatchEvent(SHOW_CARD_OVERLAY, tile, true); }});
        itemRenderers_.emplace_back(tile);
    }
}

void CardPageRenderer::draw()
{
    if (!isInvalid(DATA))
        return;
    for (CardItemRenderer* tile : itemRenderers_) {
        fillTile(tile);
        tile->setVisible(tile->cardItem().get() != nullptr);
    }
}

void CardPageRenderer::setTileVisible(const ICardData* card, bool visible)
{
    for (CardItemRenderer* tile : itemRenderers_)
        if (const Ref<ICardData> shown = tile->cardItem(); shown && shown->id() == card->id())
            tile->setVisible(visible);
}
