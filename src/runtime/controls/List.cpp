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

void List::setSelectedItem(const Object* item)
{
    setSelectedIndex(collection_ ? collection_->indexOf(item) : -1);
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
    const auto [first, last] = placesInView();
    spareRows_.insert(spareRows_.end(), rows_.begin(), rows_.end());
    rows_.assign(std::size_t(last - first), nullptr);
    // Rows keep their items, so that scrolling doesn't redraw them.
    for (const bool anyRow : {false, true})
        for (int number = first; number < last; ++number) {
            Ref<ListItemRenderer>& row = rows_[std::size_t(number - first)];
            if (!row)
                row = takeRow(spareRows_, anyRow ? nullptr : collection_->itemAt(itemAtPlace(number)));
        }
    for (int number = first; number < last; ++number)
        show(rows_[std::size_t(number - first)], number);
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

void List::show(ListItemRenderer* row, int number)
{
    const int index = itemAtPlace(number);
    row->setIndex(index);
    row->setData(collection_->itemAt(index));
    row->setSelected(index == selectedIndex_);
    row->setVisible(true);
    if (!row->parent())
        content()->addChild(row);
    const Rect place = placeOf(number);
    if (rowSize_ != Size()) {
        if (place.width != row->width())
            row->setWidth(place.width);
        if (place.height != row->height())
            row->setHeight(place.height);
    }
    row->setPosition(place.x, place.y);
    row->scrolled();
    row->validate();
}

Rect List::placeOf(int number) const
{
    return layout_->place(number, length(), rowSize_, {ownWidth(), ownHeight()});
}

std::pair<int, int> List::placesInView() const
{
    const double extent = goesDown() ? ownHeight() : ownWidth();
    const double pitch = (goesDown() ? rowSize_.height : rowSize_.width) + layout_->gap();
    const Size all = layout_->size(length(), rowSize_);
    if (pitch <= 0 || (goesDown() ? all.height : all.width) <= extent)
        return {0, length()};
    const double start = goesDown() ? verticalScrollPosition() - layout_->paddingTop()
                                    : horizontalScrollPosition() - layout_->paddingLeft();
    const auto line = [&](double number) {
        return int(std::clamp(number * layout_->itemsInLine(), 0.0, double(length())));
    };
    return {line(std::floor((start + layout_->gap()) / pitch)), line(std::ceil((start + extent) / pitch))};
}

double List::positionOf(int number) const
{
    const Rect place = placeOf(number);
    return goesDown() ? place.y + (place.height - ownHeight()) / 2 : place.x + (place.width - ownWidth()) / 2;
}

void List::scrollAlongTo(double position, double seconds)
{
    if (goesDown())
        scrollToPosition(horizontalScrollPosition(), position, seconds);
    else
        scrollToPosition(position, verticalScrollPosition(), seconds);
}

void List::scrollToIndex(int index, double seconds)
{
    validate();
    const double end = goesDown() ? maxVerticalScrollPosition() : maxHorizontalScrollPosition();
    scrollAlongTo(std::clamp(positionOf(index), 0.0, end), seconds);
}
