#include "runtime/controls/ListItemRenderer.h"

#include "runtime/controls/List.h"

void ListItemRenderer::setData(Ref<Object> data)
{
    if (data == data_)
        return;
    data_ = std::move(data);
    invalidate(DATA);
}

void ListItemRenderer::setSelected(bool selected)
{
    if (selected == selected_)
        return;
    selected_ = selected;
    invalidate(SELECTED);
    dispatchEvent(CHANGE);
}

void ListItemRenderer::setOwner(List* owner)
{
    owner_ = owner;
}
