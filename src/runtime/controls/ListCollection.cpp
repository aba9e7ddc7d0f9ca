#include "runtime/controls/ListCollection.h"

Object* ListCollection::itemAt(int index) const
{
    return index >= 0 && index < length() ? items_[std::size_t(index)].get() : nullptr;
}

int ListCollection::indexOf(const Object* item) const
{
    const auto found = std::ranges::find(items_, item, &Ref<Object>::get);
    return found == items_.end() ? -1 : int(found - items_.begin());
}

void ListCollection::setItems(Items items)
{
    items_ = std::move(items);
    dispatchEvent(CHANGE);
}

void ListCollection::addItemsAt(const Items& items, int index)
{
    if (items.empty())
        return;
    items_.insert(items_.begin() + std::clamp(index, 0, length()), items.begin(), items.end());
    dispatchEvent(CHANGE);
}

void ListCollection::removeItemAt(int index)
{
    if (!itemAt(index))
        return;
    items_.erase(items_.begin() + index);
    dispatchEvent(CHANGE);
}

void ListCollection::updateAll()
{
    for (int index = 0; index < length(); ++index)
        updateItemAt(index);
}
