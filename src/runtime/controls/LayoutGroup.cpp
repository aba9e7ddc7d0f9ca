#include "runtime/controls/LayoutGroup.h"

LayoutGroup::LayoutGroup(Ref<Layout> layout) : layout_(std::move(layout))
{
    layout_->setOwner(this);
}

void LayoutGroup::draw()
{
    std::vector<Rect> areas;
    for (const auto& child : children()) {
        if (auto* control = dynamic_cast<Control*>(child.get()))
            control->validate();
        areas.push_back({0, 0, child->width(), child->height()});
    }
    const std::vector<Rect> before = areas;
    const Size size = layout_->arrange(areas, {explicitWidth().value_or(0), explicitHeight().value_or(0)});
    for (std::size_t i = 0; i < areas.size(); ++i) {
        View* child = children()[i];
        if (areas[i].width != before[i].width)
            child->setWidth(areas[i].width);
        if (areas[i].height != before[i].height)
            child->setHeight(areas[i].height);
        // A child's pivot may not be at its top left corner.
        const Rect box = child->matrix()(child->bounds());
        child->setPosition(child->x() + areas[i].x - box.x, child->y() + areas[i].y - box.y);
    }
    setSizeInternal(size.width, size.height);
}
