#include "runtime/controls/Layout.h"

namespace {

// The layout is computed top to bottom. For the horizontal direction, x and y are swapped before and after.
Rect turned(const Rect& rect)
{
    return {rect.y, rect.x, rect.height, rect.width};
}

Size turned(Size size)
{
    return {size.height, size.width};
}

double aligned(double free, int alignment)
{
    return std::max(0.0, free) * alignment / 2;
}

}

// The paddings and alignments, translated to the top-to-bottom frame.
struct Layout::Frame {
    explicit Frame(const Layout& layout)
        : before(layout.down() ? layout.top_ : layout.left_)
        , after(layout.down() ? layout.bottom_ : layout.right_)
        , left(layout.down() ? layout.left_ : layout.top_)
        , right(layout.down() ? layout.right_ : layout.bottom_)
        , along(layout.down() ? int(layout.vAlign_) : int(layout.hAlign_))
        , across(layout.down() ? int(layout.hAlign_) : int(layout.vAlign_))
    {
    }

    double before, after, left, right;
    int along, across;
};

Size Layout::arrange(std::span<Rect> items, Size room) const
{
    if (inLine_ > 1) {
        Size tile;
        for (const Rect& item : items)
            tile = {std::max(tile.width, item.width), std::max(tile.height, item.height)};
        for (std::size_t i = 0; i < items.size(); ++i)
            items[i] = place(int(i), int(items.size()), tile, room);
        return size(int(items.size()), tile);
    }
    const Frame frame(*this);
    if (!down()) {
        room = turned(room);
        std::ranges::transform(items, items.begin(), [](const Rect& item) { return turned(item); });
    }
    double width = 0, height = 0;
    for (const Rect& item : items) {
        width = std::max(width, item.width);
        height += item.height + gap_;
    }
    height -= items.empty() ? 0 : gap_;
    const double inner = room.width > 0 ? room.width - frame.left - frame.right : width;
    double y = frame.before + aligned(room.height - frame.before - frame.after - height, frame.along);
    for (Rect& item : items) {
        if (stretched_)
            item.width = inner;
        item.x = frame.left + aligned(inner - item.width, frame.across);
        item.y = std::exchange(y, y + item.height + gap_);
    }
    const Size taken{width + frame.left + frame.right, height + frame.before + frame.after};
    if (down())
        return taken;
    std::ranges::transform(items, items.begin(), [](const Rect& item) { return turned(item); });
    return turned(taken);
}

Rect Layout::place(int index, int count, Size item, Size room) const
{
    const Frame frame(*this);
    const Size taken = down() ? size(count, item) : turned(size(count, item));
    if (!down()) {
        room = turned(room);
        item = turned(item);
    }
    const double inner = room.width - frame.left - frame.right;
    if (stretched_ && inner > 0)
        item.width = (inner - (inLine_ - 1) * gapInLine_) / inLine_;
    const double across = inLine_ * (item.width + gapInLine_) - gapInLine_;
    const Rect place{
        frame.left + aligned(inner - across, frame.across) + index % inLine_ * (item.width + gapInLine_),
        frame.before + aligned(room.height - taken.height, frame.along)
            + index / inLine_ * (item.height + gap_),
        item.width, item.height};
    return down() ? place : turned(place);
}

Size Layout::size(int count, Size item) const
{
    const Frame frame(*this);
    if (!down())
        item = turned(item);
    const int lines = (count + inLine_ - 1) / inLine_;
    const Size taken{frame.left + frame.right + inLine_ * (item.width + gapInLine_) - gapInLine_,
        frame.before + frame.after + std::max(0.0, lines * (item.height + gap_) - gap_)};
    return down() ? taken : turned(taken);
}

void Layout::setPadding(double top, double right, double bottom, double left)
{
    top_ = top;
    right_ = right;
    bottom_ = bottom;
    left_ = left;
    changed();
}

void Layout::setAlign(HAlign across, VAlign down)
{
    hAlign_ = across;
    vAlign_ = down;
    changed();
}

void Layout::setStretched(bool stretched)
{
    stretched_ = stretched;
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
