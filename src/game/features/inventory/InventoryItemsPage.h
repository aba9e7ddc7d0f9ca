// One page of an inventory tab: up to eight items, which are customizers or placeholders for empty slots.
#pragma once
#include "game/models/skinning/CustomizerItemBase.h"

/// InventoryItemsPageRenderer shows the page.
///
/// A new item is revealed by an animation of a copy of its card. Meanwhile the card on the page is hidden:
/// CardPagesView dispatches CollectionPage::HIDE_ITEM on this page before the animation and SHOW_ITEM after it.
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
