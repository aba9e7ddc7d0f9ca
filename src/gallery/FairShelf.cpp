#include "gallery/FairShelf.h"

#include "game/ui/ResizeUtils.h"
#include "runtime/display/Image.h"
#include "runtime/display/Quad.h"

FairShelf::FairShelf(GallerySheet& sheet, double top) : sheet_(sheet), y_(top)
{
    sheet.setMask(
        make<Quad>(sheet.sheetWidth(), sheet.sheetHeight())); // the background is larger than the sheet
    auto fair = make<Image>(sheet.loadTexture("backgrounds/fair.png"));
    ResizeUtils::resizeBackground(fair);
    fair->centerPivot();
    addAt(&sheet, std::move(fair), sheet.sheetWidth() / 2, sheet.sheetHeight() / 2);
    // The widgets are designed for dark panels, so darken the background.
    auto shade = make<Quad>(sheet.sheetWidth(), sheet.sheetHeight(), 0x1d0c30);
    shade->setAlpha(0.35);
    addAt(&sheet, std::move(shade), 0, 0);
}

void FairShelf::startRow(double height, double minWidth)
{
    if (x_ > MARGIN)
        y_ += height_;
    x_ = MARGIN;
    height_ = height;
    minWidth_ = minWidth;
}

void FairShelf::addItem(Ref<View> view, const std::string& caption, std::optional<Rect> area)
{
    const Rect bounds = view->matrix()(area.value_or(view->bounds()));
    auto label = make<Label>(caption, TextFormat{.size = 14, .color = 0xeedfff, .hAlign = HAlign::left});
    label->setTouchable(false);
    const double width = std::max({minWidth_, bounds.width, label->width()});
    if (x_ + width > sheet_.sheetWidth() - MARGIN / 2 && x_ > MARGIN) {
        x_ = MARGIN;
        y_ += height_;
    }
    const double offset = std::max(0.0, (height_ - CAPTION_HEIGHT - bounds.height) / 2);
    const double left = view->x() - bounds.x, top = view->y() - bounds.y;
    addAt(&sheet_, std::move(view), x_ + left, y_ + offset + top);
    addAt(&sheet_, std::move(label), x_, y_ + height_ - CAPTION_HEIGHT);
    x_ += width + MARGIN;
}
