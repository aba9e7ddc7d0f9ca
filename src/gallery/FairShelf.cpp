#include "gallery/FairShelf.h"

#include "game/ui/ResizeUtils.h"
#include "runtime/display/Image.h"
#include "runtime/display/Quad.h"

FairShelf::FairShelf(GallerySheet& sheet, double top) : sheet_(sheet), y_(top)
{
    sheet.setMask(
        make<Quad>(sheet.sheetWidth(), sheet.sheetHeight())); // the background is larger than the sheet
    auto fair = make<Image>(sheet.picture("backgrounds/fair.png"));
    ResizeUtils::resizeBackground(fair);
    fair->centerPivot();
    place(&sheet, std::move(fair), sheet.sheetWidth() / 2, sheet.sheetHeight() / 2);
    // The widgets are designed for dark panels, so darken the background.
    auto night = make<Quad>(sheet.sheetWidth(), sheet.sheetHeight(), 0x1d0c30);
    night->setAlpha(0.35);
    place(&sheet, std::move(night), 0, 0);
}

void FairShelf::startRow(double height, double leastWidth)
{
    if (x_ > edge)
        y_ += height_;
    x_ = edge;
    height_ = height;
    leastWidth_ = leastWidth;
}

void FairShelf::put(Ref<View> view, const std::string& remark, std::optional<Rect> room)
{
    const Rect area = view->matrix()(room.value_or(view->bounds()));
    auto label = make<Label>(remark, TextFormat{.size = 14, .color = 0xeedfff, .hAlign = HAlign::left});
    label->setTouchable(false);
    const double width = std::max({leastWidth_, area.width, label->width()});
    if (x_ + width > sheet_.sheetWidth() - edge / 2 && x_ > edge) {
        x_ = edge;
        y_ += height_;
    }
    const double down = std::max(0.0, (height_ - remarkHeight - area.height) / 2);
    const double left = view->x() - area.x, top = view->y() - area.y;
    place(&sheet_, std::move(view), x_ + left, y_ + down + top);
    place(&sheet_, std::move(label), x_, y_ + height_ - remarkHeight);
    x_ += width + edge;
}
