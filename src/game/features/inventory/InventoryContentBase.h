// The content of one inventory tab: the pages with the customizers of one type.
#pragma once
#include "game/features/collections/cards/CardPagesView.h"
#include "game/features/inventory/InventoryItemsPage.h"

/// Not a base class, despite its name. Opens on the page with new items and reveals them, or else on the page of the
/// item that the player has selected.
class InventoryContentBase : public CardPagesView {
public:
    /// `itemsType` is a protocol::CustomizationType.
    explicit InventoryContentBase(int itemsType);

    const std::vector<Ref<InventoryItemsPage>>& pages() const { return pages_; }
    /// Returns the page that is shown, or null.
    InventoryItemsPage* selectedPage() const { return static_cast<InventoryItemsPage*>(shownPage()); }

protected:
    void initialize() override;
    void draw() override;
    void turnPage(int step) override;

private:
    void addInfoButton();
    InventoryItemsPage* getPageByItem(const CustomizerItemBase* item) const;
    /// Starts to reveal the new items. Returns false if there are none.
    bool showNewItems();
    void onSelectionChanged(CustomizerItemBase* item);

    int itemsType_;
    std::vector<Ref<InventoryItemsPage>> pages_;
};
