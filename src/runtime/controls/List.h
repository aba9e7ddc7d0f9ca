// A virtualized list: only visible rows exist, and rows are recycled for other items.
#pragma once
#include "runtime/controls/ListCollection.h"
#include "runtime/controls/ListItemRenderer.h"
#include "runtime/controls/Scroller.h"

/// All rows have the size of the first. CHANGE is dispatched when the selection changes.
class List : public Scroller {
public:
    using Factory = std::function<Ref<ListItemRenderer>()>;

    /// This example creates a list with two columns:
    /// make<List>(make<Layout>(Layout::Direction::down, 2), [] { return make<FriendRow>(); })
    /// `factoryID` is passed on to the rows, see ListItemRenderer::factoryID().
    List(Ref<Layout> layout, Factory factory, std::string factoryID = {});

    Layout* layout() const { return layout_; }

    ListCollection* collection() const { return collection_; }
    void setCollection(Ref<ListCollection> collection);

    /// -1 if nothing is selected.
    int selectedIndex() const { return selectedIndex_; }
    virtual void setSelectedIndex(int index);
    Object* selectedItem() const { return collection_ ? collection_->itemAt(selectedIndex_) : nullptr; }

    /// Makes each item fill the viewport and snaps to items.
    void setPaged(bool paged);

    /// Centres the row in the viewport, as far as the ends allow. With 0 seconds it jumps there.
    virtual void scrollToIndex(int index, double seconds = 0);

    /// Returns null if the item is not visible.
    ListItemRenderer* rowOf(const Object* item) const;

protected:
    Size contentSize() override;
    void showContent() override;

    /// Returns the area of a slot in the scrolling content. Slot n shows item n, except in a list that wraps around,
    /// where itemAtSlot() maps slots to items.
    virtual Rect slotArea(int slot) const;
    virtual int itemAtSlot(int slot) const { return slot; }

    /// Returns the range of visible slots; the end is exclusive.
    virtual std::pair<int, int> visibleSlots() const;

    Size rowSize() const { return rowSize_; }
    int length() const { return collection_ ? collection_->length() : 0; }

    /// Returns the scroll position that centres a slot, without clamping.
    double scrollPositionOf(int slot) const;

    bool isVertical() const { return layout_->direction() == Layout::Direction::down; }

    /// Scrolls to a position, vertically or horizontally depending on the list's direction.
    void scrollAlongTo(double position, double seconds);

private:
    using Rows = std::vector<Ref<ListItemRenderer>>;

    void measureRow();
    Ref<ListItemRenderer> takeRow(Rows& rows, const Object* item);
    void show(ListItemRenderer* row, int slot);
    void onCollectionChange();
    void onUpdateItem(const int& index);

    Ref<Layout> layout_;
    Factory factory_;
    std::string factoryID_;
    Ref<ListCollection> collection_;
    Rows rows_; // the visible rows
    Rows spareRows_;
    Size rowSize_;
    Weak<Object> selectedItem_;
    int selectedIndex_ = -1;
    bool paged_ = false;
};
