// One page of an inventory tab: up to eight customizers or placeholders.
#pragma once
#include "game/models/skinning/CustomizerItemBase.h"

/// The page's renderer listens to it for the events that hide and show a card during a reveal.
class InventoryItemsPage : public EventDispatcher {
public:
    const std::vector<Ref<CustomizerItemBase>>& items() const { return items_; }
    int length() const { return int(items_.size()); }
    void addItem(Ref<CustomizerItemBase> item) { items_.push_back(std::move(item)); }

    /// Returns -1 if the item is not on this page.
    int slotOf(const CustomizerItemBase* item) const
    {
        const auto found = std::ranges::find(items_, item, &Ref<CustomizerItemBase>::get);
        return found == items_.end() ? -1 : int(found - items_.begin());
    }

private:
    std::vector<Ref<CustomizerItemBase>> items_;
};
