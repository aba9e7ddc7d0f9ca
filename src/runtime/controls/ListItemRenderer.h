// The row that shows one item of a list. Lists use their rows again for other items.
#pragma once
#include "runtime/controls/Control.h"

class List;

/// A row builds its children in initialize() and fills them from data() in draw(), when DATA is marked.
class ListItemRenderer : public Control {
public:
    Object* data() const { return data_; }
    /// Another object marks DATA; the same one does nothing.
    virtual void setData(Ref<Object> data);

    /// The item, if it is one of these.
    template <class T>
    T* dataAs() const
    {
        return dynamic_cast<T*>(data());
    }

    int index() const { return index_; }
    void setIndex(int index) { index_ = index; }

    /// None for a row that belongs to no list yet.
    List* owner() const { return owner_; }
    void setOwner(List* owner);

    bool isSelected() const { return selected_; }
    /// A change marks SELECTED, then CHANGE is dispatched.
    void setSelected(bool selected);

    const std::string& factoryID() const { return factoryID_; }
    void setFactoryID(std::string id) { factoryID_ = std::move(id); }

    /// The row has been put in its place, or the list has been scrolled under its window.
    virtual void scrolled() { }

private:
    Ref<Object> data_;
    Weak<List> owner_;
    std::string factoryID_;
    int index_ = -1;
    bool selected_ = false;
};
