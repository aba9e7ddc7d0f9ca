// Shows an InventoryItemsPage. A frame marks the selected customizer, and moves when the player selects another.
#pragma once
#include "game/features/collections/cards/CardPageRenderer.h"

class InventoryItemsPageRenderer : public CardPageRenderer {
public:
    /// 128 is the centre of the left column, in design pixels.
    InventoryItemsPageRenderer() : CardPageRenderer(128) { }

protected:
    void initialize() override;
    Ref<CardItemRenderer> createTile() override;
    void fillTile(CardItemRenderer* tile) override;

private:
    void updateSelected();
};
