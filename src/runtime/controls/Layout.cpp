#include "runtime/controls/Layout.h"

namespace {

// The layout is computed top to bottom. For the horizontal direction, x and y are swapped before and after.
Rect transposed(const Rect& rect)
{
    return {rect.y, rect.x, rect.height, rect.width};
}

Size transposed(Size size)
{
    return {size.height, size.width};
}

// Returns the offset of the content within its free space. `alignment` is 0 for the start, 1 for the centre and 2 for
// the end.
double alignedOffset(double freeSpace, int alignment)
{
    return std::max(0.0, freeSpace) * alignment / 2;
}

}

// The paddings and alignments in terms of the top-to-bottom layout.
struct Layout::Frame {
    explicit Frame(const Layout& layout)
        : before(layout.isVertical() ? layout.top_ : layout.left_)
        , after(layout.isVertical() ? layout.bottom_ : layout.right_)
        , left(layout.isVertical() ? layout.left_ : layout.top_)
        , right(layout.isVertical() ? layout.right_ : layout.bottom_)
        , along(layout.isVertical() ? int(layout.vAlign_) : int(layout.hAlign_))
        , across(layout.isVertical() ? int(layout.hAlign_) : int(layout.vAlign_))
    {
    }

    double before, after, left, right;
    int along, across;
};

Size Layout::arrange(std::span<Rect> items, Size room) const
{
    if (itemsPerLine_ > 1) {
        Size tile;
        for (const Rect& item : items)
            tile = {std::max(tile.width, item.width), std::max(tile.height, item.height)};
        for (std::size_t i = 0; i < items.size(); ++i)
            items[i] = itemArea(int(i), int(items.size()), tile, room);
        return size(int(items.size()), tile);
    }
    const Frame frame(*this);
    if (!isVertical()) {
        room = transposed(room);
        std::ranges::transform(items, items.begin(), [](const Rect& item) { return transposed(item); });
    }
    double width = 0, height = 0;
    for (const Rect& item : items) {
        width = std::max(width, item.width);
        height += item.height + gap_;
    }
    height -= items.empty() ? 0 : gap_;
    const double inner = room.width > 0 ? room.width - frame.left - frame.right : width;
    double y = frame.before + alignedOffset(room.height - frame.before - frame.after - height, frame.along);
    for (Rect& item : items) {
        item.x = frame.left + alignedOffset(inner - item.width, frame.across);
        item.y = std::exchange(y, y + item.height + gap_);
    }
    const Size total{width + frame.left + frame.right, height + frame.before + frame.after};
    if (isVertical())
        return total;
    std::ranges::transform(items, items.begin(), [](const Rect& item) { return transposed(item); });
    return transposed(total);
}

Rect Layout::itemArea(int index, int count, Size item, Size room) const
{
    const Frame frame(*this);
    const Size total = isVertical() ? size(count, item) : transposed(size(count, item));
    if (!isVertical()) {
        room = transposed(room);
        item = transposed(item);
    }
    const double inner = room.width - frame.left - frame.right;
    const double lineWidth = itemsPerLine_ * (item.width + gapInLine_) - gapInLine_;
    const Rect area{frame.left + alignedOffset(inner - lineWidth, frame.across)
            + index % itemsPerLine_ * (item.width + gapInLine_),
        frame.before + alignedOffset(room.height - total.height, frame.along)
            + index / itemsPerLine_ * (item.height + gap_),
        item.width, item.height};
    return isVertical() ? area : transposed(area);
}

Size Layout::size(int count, Size item) const
{
    const Frame frame(*this);
    if (!isVertical())
        item = transposed(item);
    const int lines = (count + itemsPerLine_ - 1) / itemsPerLine_;
    const Size total{frame.left + frame.right + itemsPerLine_ * (item.width + gapInLine_) - gapInLine_,
        frame.before + frame.after + std::max(0.0, lines * (item.height + gap_) - gap_)};
    return isVertical() ? total : transposed(total);
}

void Layout::setPadding(double top, double right, double bottom, double left)
{
    top_ = top;
    right_ = right;
    bottom_ = bottom;
    left_ = left;
    changed();
}

void Layout::setAlign(HAlign hAlign, VAlign vAlign)
{
    hAlign_ = hAlign;
    vAlign_ = vAlign;
    changed();
}

void Layout::change(double& number, double value)
{
    if (value == number)
        return;
    number = value;
    changed();
}

void Layout::changed() const
{
    if (owner_)
        owner_->invalidate(Control::SIZE);
}
