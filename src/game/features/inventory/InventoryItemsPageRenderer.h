// Shows an InventoryItemsPage and keeps the selection frame on the selected card.
#pragma once
#include "game/features/collections/cards/CardPageRenderer.h"

class InventoryItemsPageRenderer : public CardPageRenderer {
public:
    InventoryItemsPageRenderer() : CardPageRenderer(128) { }

protected:
    void initialize() override;
    Ref<CardItemRenderer> createTile() override;
    void fillTile(CardItemRenderer* tile) override;

private:
    void updateSelected();
};
