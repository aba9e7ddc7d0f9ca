#include "gallery/Rows.h"

void Rows::addItem(Ref<View> view, const std::string& name)
{
    auto caption =
        make<Label>(name, TextFormat{.size = 13, .color = nameColor_, .hAlign = HAlign::left, .effects = {}});
    const double width = std::max(view->width(), caption->width());
    if (x_ + width > sheet_.sheetWidth() - EDGE && x_ > EDGE) {
        x_ = EDGE;
        y_ += height_;
    }
    caption->setTouchable(false);
    const double offset = (height_ - CAPTION - view->height()) / 2;
    addAt(&sheet_, std::move(view), x_, y_ + std::max(0.0, offset));
    addAt(&sheet_, std::move(caption), x_, y_ + height_ - CAPTION - 4);
    x_ += width + EDGE;
}
