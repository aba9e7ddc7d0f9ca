#include "runtime/controls/LayoutGroup.h"

LayoutGroup::LayoutGroup(Ref<Layout> layout) : layout_(std::move(layout))
{
    layout_->setOwner(this);
}

void LayoutGroup::draw()
{
    std::vector<Rect> places;
    for (const auto& child : children()) {
        if (auto* control = dynamic_cast<Control*>(child.get()))
            control->validate();
        places.push_back({0, 0, child->width(), child->height()});
    }
    const std::vector<Rect> before = places;
    const Size size = layout_->arrange(places, {wantedWidth().value_or(0), wantedHeight().value_or(0)});
    for (std::size_t i = 0; i < places.size(); ++i) {
        View* child = children()[i];
        if (places[i].width != before[i].width)
            child->setWidth(places[i].width);
        if (places[i].height != before[i].height)
            child->setHeight(places[i].height);
        // A child's pivot may not be at its top left corner.
        const Rect box = child->matrix()(child->bounds());
        child->setPosition(child->x() + places[i].x - box.x, child->y() + places[i].y - box.y);
    }
    setSizeInternal(size.width, size.height);
}
