// The base class of list rows. A list recycles its rows for different items.
#pragma once
#include "runtime/controls/Control.h"

class List;

/// A row shows one item, data(). Subclasses create their children in initialize(). In draw(), they update the children
/// from the item if isInvalid(DATA) returns true. DATA and SELECTED are flags of Control.
class ListItemRenderer : public Control {
public:
    Object* data() const { return data_; }
    /// Sets the item, and calls invalidate(DATA) if it is a different object.
    virtual void setData(Ref<Object> data);

    /// Returns the item as a T, or null.
    template <class T>
    T* dataAs() const
    {
        return dynamic_cast<T*>(data());
    }

    /// The item's position in the list's collection; -1 until the list has assigned an item.
    int index() const { return index_; }
    void setIndex(int index) { index_ = index; }

    /// Null until the row belongs to a list.
    List* owner() const { return owner_; }
    void setOwner(List* owner);

    bool isSelected() const { return selected_; }
    /// A change invalidates SELECTED and dispatches CHANGE.
    void setSelected(bool selected);

    /// The `factoryID` that was passed to the list's constructor. A row class that is used in several lists can tell
    /// them apart by it. The list itself ignores it.
    const std::string& factoryID() const { return factoryID_; }
    void setFactoryID(std::string id) { factoryID_ = std::move(id); }

    /// Called after the row was positioned or the list was scrolled.
    virtual void scrolled() { }

private:
    Ref<Object> data_;
    Weak<List> owner_;
    std::string factoryID_;
    int index_ = -1;
    bool selected_ = false;
};
