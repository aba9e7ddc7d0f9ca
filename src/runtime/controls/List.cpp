#include "runtime/controls/List.h"

List::List(Ref<Layout> layout, Factory factory, std::string factoryID)
    : layout_(std::move(layout)), factory_(std::move(factory)), factoryID_(std::move(factoryID))
{
    layout_->setOwner(this);
}

void List::setCollection(Ref<ListCollection> collection)
{
    if (collection == collection_)
        return;
    if (collection_) {
        collection_->removeEventListener(ListCollection::CHANGE, {this, &List::onCollectionChange});
        collection_->removeEventListener(ListCollection::UPDATE_ITEM, {this, &List::onUpdateItem});
    }
    collection_ = std::move(collection);
    if (collection_) {
        collection_->addEventListener(ListCollection::CHANGE, {this, &List::onCollectionChange});
        collection_->addEventListener(ListCollection::UPDATE_ITEM, {this, &List::onUpdateItem});
    }
    stopScrolling();
    setHorizontalScrollPosition(0);
    setVerticalScrollPosition(0);
    onCollectionChange();
}

// The selection follows its item.
void List::onCollectionChange()
{
    invalidate(DATA);
    if (selectedIndex_ >= 0 && (!selectedItem_ || selectedItem() != selectedItem_))
        setSelectedIndex(collection_ && selectedItem_ ? collection_->indexOf(selectedItem_) : -1);
}

void List::onUpdateItem(const int& index)
{
    for (const auto& row : rows_)
        if (row->index() == index)
            row->invalidate(DATA);
}

void List::setSelectedIndex(int index)
{
    if (index < 0 || index >= length())
        index = -1;
    if (index == selectedIndex_)
        return;
    selectedIndex_ = index;
    selectedItem_ = selectedItem();
    for (const auto& row : rows_)
        row->setSelected(row->index() == index);
    dispatchEvent(CHANGE);
}

void List::setPaged(bool paged)
{
    paged_ = paged;
    setSnapToPages(paged);
    invalidate(SIZE);
}

ListItemRenderer* List::rowOf(const Object* item) const
{
    const auto row = std::ranges::find(rows_, item, &ListItemRenderer::data);
    return row == rows_.end() ? nullptr : row->get();
}

Size List::contentSize()
{
    if (length() > 0 && (rowSize_ == Size() || isInvalid(DATA | SIZE)))
        measureRow();
    return layout_->size(length(), rowSize_);
}

void List::measureRow()
{
    if (paged_) {
        rowSize_ = {ownWidth() - layout_->paddingLeft() - layout_->paddingRight(),
            ownHeight() - layout_->paddingTop() - layout_->paddingBottom()};
        return;
    }
    if (rows_.empty()) {
        rows_.push_back(takeRow(spareRows_, nullptr));
        show(rows_.back(), 0);
    }
    rowSize_ = {rows_.front()->width(), rows_.front()->height()};
}

void List::showContent()
{
    const auto [first, last] = visibleSlots();
    spareRows_.insert(spareRows_.end(), rows_.begin(), rows_.end());
    rows_.assign(std::size_t(last - first), nullptr);
    // First reuse the rows that already show the right items, because they need no redrawing. Then take any rows.
    for (const bool anyRow : {false, true})
        for (int slot = first; slot < last; ++slot) {
            Ref<ListItemRenderer>& row = rows_[std::size_t(slot - first)];
            if (!row)
                row = takeRow(spareRows_, anyRow ? nullptr : collection_->itemAt(itemAtSlot(slot)));
        }
    for (int slot = first; slot < last; ++slot)
        show(rows_[std::size_t(slot - first)], slot);
    // A spare row keeps its item in case it scrolls back into view, unless the data has changed.
    for (const auto& row : spareRows_) {
        row->setVisible(false);
        if (isInvalid(DATA))
            row->setData(nullptr);
    }
}

// With a null item, returns any row, creating one if necessary.
Ref<ListItemRenderer> List::takeRow(Rows& rows, const Object* item)
{
    const auto found = item ? std::ranges::find(rows, item, &ListItemRenderer::data) : rows.begin();
    if (found != rows.end()) {
        Ref<ListItemRenderer> row = *found;
        rows.erase(found);
        return row;
    }
    if (item)
        return nullptr;
    Ref<ListItemRenderer> row = factory_();
    row->setOwner(this);
    row->setFactoryID(factoryID_);
    return row;
}

void List::show(ListItemRenderer* row, int slot)
{
    const int index = itemAtSlot(slot);
    row->setIndex(index);
    row->setData(collection_->itemAt(index));
    row->setSelected(index == selectedIndex_);
    row->setVisible(true);
    if (!row->parent())
        content()->addChild(row);
    const Rect area = slotArea(slot);
    if (rowSize_ != Size()) {
        if (area.width != row->width())
            row->setWidth(area.width);
        if (area.height != row->height())
            row->setHeight(area.height);
    }
    row->setPosition(area.x, area.y);
    row->scrolled();
    row->validate();
}

Rect List::slotArea(int slot) const
{
    return layout_->itemArea(slot, length(), rowSize_, {ownWidth(), ownHeight()});
}

std::pair<int, int> List::visibleSlots() const
{
    const double extent = isVertical() ? ownHeight() : ownWidth();
    const double pitch = (isVertical() ? rowSize_.height : rowSize_.width) + layout_->gap();
    const Size all = layout_->size(length(), rowSize_);
    if (pitch <= 0 || (isVertical() ? all.height : all.width) <= extent)
        return {0, length()};
    const double start = isVertical() ? verticalScrollPosition() - layout_->paddingTop()
                                      : horizontalScrollPosition() - layout_->paddingLeft();
    const auto line = [&](double slot) {
        return int(std::clamp(slot * layout_->itemsPerLine(), 0.0, double(length())));
    };
    return {line(std::floor((start + layout_->gap()) / pitch)), line(std::ceil((start + extent) / pitch))};
}

double List::scrollPositionOf(int slot) const
{
    const Rect area = slotArea(slot);
    return isVertical() ? area.y + (area.height - ownHeight()) / 2 : area.x + (area.width - ownWidth()) / 2;
}

void List::scrollAlongTo(double position, double seconds)
{
    if (isVertical())
        scrollToPosition(horizontalScrollPosition(), position, seconds);
    else
        scrollToPosition(position, verticalScrollPosition(), seconds);
}

void List::scrollToIndex(int index, double seconds)
{
    validate();
    const double end = isVertical() ? maxVerticalScrollPosition() : maxHorizontalScrollPosition();
    scrollAlongTo(std::clamp(scrollPositionOf(index), 0.0, end), seconds);
}
