// One page of an inventory tab: up to eight items, which are customizers or placeholders for empty slots.
#pragma once
#include "game/models/skinning/CustomizerItemBase.h"

/// InventoryItemsPageRenderer shows the page.
///
/// An animation reveals the card of each new item. Until it ends, the item itself is hidden: the view that plays the
/// animation dispatches CollectionPage::HIDE_ITEM on this page, and CollectionPage::SHOW_ITEM at the end.
class InventoryItemsPage : public EventDispatcher {
public:
    const std::vector<Ref<CustomizerItemBase>>& items() const { return items_; }
    int length() const { return int(items_.size()); }
    void addItem(Ref<CustomizerItemBase> item) { items_.push_back(std::move(item)); }

    /// Returns the item's index, or -1 if the item is not on this page.
    int slotOf(const CustomizerItemBase* item) const
    {
        const auto found = std::ranges::find(items_, item, &Ref<CustomizerItemBase>::get);
        return found == items_.end() ? -1 : int(found - items_.begin());
    }

private:
    std::vector<Ref<CustomizerItemBase>> items_;
};
