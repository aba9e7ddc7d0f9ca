#include "runtime/controls/PickerList.h"

#include "runtime/display/Quad.h"
#include "runtime/display/Stage.h"

PickerList::PickerList(Ref<Button> button, List::Factory row)
    : button_(std::move(button)), row_(std::move(row))
{
    addChild(button_);
    button_->addEventListener(TRIGGERED, {this, &PickerList::open});
    button_->validate();
    setSizeInternal(button_->width(), button_->height());
}

void PickerList::setItems(ListCollection::Items items)
{
    items_->setItems(std::move(items));
    selectedIndex_ = items_->length() > 0 ? 0 : -1;
    invalidate(DATA);
}

void PickerList::setSelectedIndex(int index)
{
    if (index == selectedIndex_ || !items_->itemAt(index))
        return;
    selectedIndex_ = index;
    invalidate(SELECTED);
    dispatchEvent(CHANGE);
}

TextItem* PickerList::selectedItem() const
{
    return dynamic_cast<TextItem*>(items_->itemAt(selectedIndex_));
}

void PickerList::draw()
{
    button_->setText(selectedItem() ? selectedItem()->text : "");
    button_->setWidth(ownWidth());
    button_->setHeight(ownHeight());
}

void PickerList::open()
{
    if (popup_ || !stage() || items_->length() == 0)
        return;
    popup_ = make<View>();
    auto cover = make<Quad>(stage()->stageWidth(), stage()->stageHeight());
    cover->setAlpha(0);
    cover->addEventListener(TOUCH, {this, [this](const Touch& touch) {
        if (touch.phase == TouchPhase::began)
            close();
    }});
    popup_->addChild(cover);
    list_ = make<List>(make<Layout>(Layout::Direction::down), row_);
    list_->setCollection(items_);
    list_->setSelectedIndex(selectedIndex_);
    list_->addEventListener(TRIGGERED, {this, [this] {
        const int chosen = list_->selectedIndex();
        close();
        setSelectedIndex(chosen);
    }});
    popup_->addChild(list_);
    stage()->addChild(popup_);
    placeList();
}

// Opens below the button, or above it if the list doesn't fit below and there is more room above.
void PickerList::placeList()
{
    const Rect button = boundsIn(nullptr);
    const double scale = button.width / std::max(1.0, ownWidth());
    const double below = stage()->stageHeight() - button.bottom();
    list_->setScale(scale);
    list_->validate();
    const bool down = list_->height() <= below || below >= button.y;
    const double height = std::min(list_->height(), down ? below : button.y);
    list_->setHeight(height);
    list_->setPosition(button.x, down ? button.bottom() : button.y - height);
    if (selectedIndex_ >= 0)
        list_->scrollToIndex(selectedIndex_);
}

void PickerList::close()
{
    if (!popup_)
        return;
    popup_->destroy();
    popup_ = nullptr;
    list_ = nullptr;
}

void PickerList::stageChanged(bool shown)
{
    Control::stageChanged(shown);
    if (!shown)
        close();
}
