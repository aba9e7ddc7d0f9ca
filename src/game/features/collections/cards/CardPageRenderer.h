// One page of a card grid: eight tiles in two rows.
#pragma once
#include "game/features/collections/cards/CardItemRenderer.h"
#include "runtime/controls/ListItemRenderer.h"

/// Its data is an event dispatcher; CollectionPage::HIDE_ITEM and SHOW_ITEM on it hide and show a card's tile.
class CardPageRenderer : public ListItemRenderer {
public:
    /// Bubbles with the tile of a held card that was tapped.
    static constexpr EventType<ICardRenderer*> SHOW_CARD_OVERLAY{"showCardOverlay"};

    static constexpr int COLUMNS = 4, SLOTS = 8;

    void setData(Ref<Object> data) override;
    // The centre of a slot
    double getXForIndex(int slot) const;
    static double getYForIndex(int slot);

protected:
    /// `firstColumnX` is the centre of the left column in design pixels.
    explicit CardPageRenderer(double firstColumnX) : firstColumnX_(firstColumnX) { }

    virtual Ref<CardItemRenderer> createTile() = 0;
    /// Gives a tile from createTile() the card of its slot on the current page, which may be null.
    virtual void fillTile(CardItemRenderer* tile) = 0;

    void initialize() override;
    void draw() override;
    const std::vector<Ref<CardItemRenderer>>& itemRenderers() const { return itemRenderers_; }

private:
    void onHideItem(const ICardData* card) { setTileVisible(card, false); }
    void onShowItem(const ICardData* card) { setTileVisible(card, true); }
    void setTileVisible(const ICardData* card, bool visible);

    double firstColumnX_;
    std::vector<Ref<CardItemRenderer>> itemRenderers_;
};
