// One page of a card grid: eight tiles in two rows.
#pragma once
#include "game/features/collections/cards/CardItemRenderer.h"
#include "runtime/controls/ListItemRenderer.h"

/// Its data is a CollectionPage or an InventoryItemsPage. When CollectionPage::HIDE_ITEM or SHOW_ITEM is dispatched on
/// that object, the renderer hides or shows the tile of the event's card.
class CardPageRenderer : public ListItemRenderer {
public:
    /// The player has tapped an owned card. The event carries the card's tile. It bubbles up to CardsScreenBase,
    /// which opens the card overlay.
    static constexpr EventType<ICardRenderer*> SHOW_CARD_OVERLAY{"showCardOverlay"};

    static constexpr int COLUMNS = 4, SLOTS = 8;

    void setData(Ref<Object> data) override;
    // The centre of a slot (0 to 7), in local coordinates
    double getXForIndex(int slot) const;
    static double getYForIndex(int slot);

protected:
    /// `firstColumnX` is the centre of the left column in design pixels.
    explicit CardPageRenderer(double firstColumnX) : firstColumnX_(firstColumnX) { }

    virtual Ref<CardItemRenderer> createTile() = 0;
    /// Sets the tile's card: the one in the tile's slot on the current page, or null if there is none.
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
