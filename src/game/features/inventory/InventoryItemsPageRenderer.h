// Shows an InventoryItemsPage, and moves the frame when the player selects another customizer.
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
