// Many items, of which only the rows in view exist. A row that leaves the view comes back with another item.
#pragma once
#include "runtime/controls/ListCollection.h"
#include "runtime/controls/ListItemRenderer.h"
#include "runtime/controls/Scroller.h"

/// All rows are as large as the first one. CHANGE tells that another item is selected.
class List : public Scroller {
public:
    using Factory = std::function<Ref<ListItemRenderer>()>;

    /// make<List>(make<Layout>(Layout::Direction::down, 2), [] { return make<FriendRow>(); })
    List(Ref<Layout> layout, Factory factory, std::string factoryID = {});

    Layout* layout() const { return layout_; }

    ListCollection* collection() const { return collection_; }
    void setCollection(Ref<ListCollection> collection);

    /// -1 when none is.
    int selectedIndex() const { return selectedIndex_; }
    virtual void setSelectedIndex(int index);
    Object* selectedItem() const { return collection_ ? collection_->itemAt(selectedIndex_) : nullptr; }
    void setSelectedItem(const Object* item);

    /// Each item fills the window, and the list comes to rest on one.
    void setPaged(bool paged);

    /// Puts the row in the middle of the window, as far as the ends allow. Without time it is there at once.
    virtual void scrollToIndex(int index, double seconds = 0);

    /// None when the item is out of view.
    ListItemRenderer* rowOf(const Object* item) const;

protected:
    Size contentSize() override;
    void showContent() override;

    /// Places are numbered like the items, unless the list goes round.
    virtual Rect placeOf(int number) const;
    virtual int itemAtPlace(int number) const { return number; }

    /// The first place in view and the one after the last.
    virtual std::pair<int, int> placesInView() const;

    Size rowSize() const { return rowSize_; }
    int length() const { return collection_ ? collection_->length() : 0; }

    /// The scroll position that puts it in the middle of the window, beyond the ends too.
    double positionOf(int number) const;

    bool goesDown() const { return layout_->direction() == Layout::Direction::down; }

    void scrollAlongTo(double position, double seconds);

private:
    using Rows = std::vector<Ref<ListItemRenderer>>;

    void measureRow();
    Ref<ListItemRenderer> takeRow(Rows& rows, const Object* item);
    void show(ListItemRenderer* row, int number);
    void onCollectionChange();
    void onUpdateItem(const int& index);

    Ref<Layout> layout_;
    Factory factory_;
    std::string factoryID_;
    Ref<ListCollection> collection_;
    Rows rows_; // in view
    Rows spareRows_;
    Size rowSize_;
    Weak<Object> selectedItem_;
    int selectedIndex_ = -1;
    bool paged_ = false;
};
