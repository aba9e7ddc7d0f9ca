// Shows one collection page (the "set" in the name): a grid of its eight cards.
#pragma once
#include "game/features/collections/cards/CardPageRenderer.h"

class CollectionSetRenderer : public CardPageRenderer {
public:
    /// 121 is the x of the centres of the leftmost cards, in design pixels.
    CollectionSetRenderer() : CardPageRenderer(121) { }

protected:
    Ref<CardItemRenderer> createTile() override;
    void fillTile(CardItemRenderer* tile) override;
};
