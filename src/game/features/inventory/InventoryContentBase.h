// The pages of cards of one inventory tab.
#pragma once
#include "game/features/collections/cards/CardPagesView.h"
#include "game/features/inventory/InventoryItemsPage.h"

/// Opens on the page with new items and reveals them, or else on the page of the selected item.
class InventoryContentBase : public CardPagesView {
public:
    /// `itemsType` is a protocol::CustomizationType.
    explicit InventoryContentBase(int itemsType);

    const std::vector<Ref<InventoryItemsPage>>& pages() const { return pages_; }
    InventoryItemsPage* selectedPage() const { return static_cast<InventoryItemsPage*>(shownPage()); }

protected:
    void initialize() override;
    void draw() override;
    void turnPage(int step) override;

private:
    void addInfoButton();
    InventoryItemsPage* getPageByItem(const CustomizerItemBase* item) const;
    /// Returns whether any card will be revealed.
    bool showNewItems();
    void onSelectionChanged(CustomizerItemBase* item);

    int itemsType_;
    std::vector<Ref<InventoryItemsPage>> pages_;
};
