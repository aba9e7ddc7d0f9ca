// The base class of list rows. A list recycles its rows for different items.
#pragma once
#include "runtime/controls/Control.h"

class List;

/// Subclasses create their children in initialize() and fill them from data() in draw() when DATA is invalid.
class ListItemRenderer : public Control {
public:
    Object* data() const { return data_; }
    /// Invalidates DATA if the item is a different object.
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

    /// The id that was passed to the list's constructor, for the row's own use.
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
