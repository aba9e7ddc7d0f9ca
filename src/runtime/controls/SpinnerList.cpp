#include "runtime/controls/SpinnerList.h"

SpinnerList::SpinnerList(Ref<Layout> layout, Factory factory) : List(std::move(layout), std::move(factory))
{
    setEndless(this->layout()->direction());
}

double SpinnerList::pitch() const
{
    return std::max(1.0, (isVertical() ? rowSize().height : rowSize().width) + layout()->gap());
}

Rect SpinnerList::slotArea(int slot) const
{
    Rect area = List::slotArea(0);
    (isVertical() ? area.y : area.x) += slot * pitch();
    return area;
}

int SpinnerList::itemAtSlot(int slot) const
{
    return length() > 0 ? (slot % length() + length()) % length() : 0;
}

std::pair<int, int> SpinnerList::visibleSlots() const
{
    if (length() == 0)
        return {0, 0};
    if (length() == 1)
        return {centerSlot(position()), centerSlot(position()) + 1};
    const Rect first = slotArea(0);
    const double start = position() - (isVertical() ? first.y : first.x);
    const double end = start + (isVertical() ? ownHeight() : ownWidth());
    return {int(std::floor((start + layout()->gap()) / pitch())), int(std::ceil(end / pitch()))};
}

int SpinnerList::centerSlot(double position) const
{
    return int(std::lround((position - scrollPositionOf(0)) / pitch()));
}

ScrollAxis::Rest SpinnerList::restAfterRelease(const ScrollAxis& axis) const
{
    if (!axis.endless())
        return List::restAfterRelease(axis);
    const double rest = scrollPositionOf(centerSlot(axis.flingRest().position));
    return {rest, 0.5 + std::abs(rest - axis.position()) / (20 * pitch())};
}

void SpinnerList::scrollCompleted()
{
    List::setSelectedIndex(itemAtSlot(centerSlot(position())));
    List::scrollCompleted();
}

void SpinnerList::setSelectedIndex(int index)
{
    List::setSelectedIndex(index);
    if (index >= 0)
        scrollToIndex(index);
}

void SpinnerList::scrollToIndex(int index, double seconds)
{
    validate();
    if (length() == 0)
        return;
    const int current = centerSlot(position());
    int steps = itemAtSlot(index - current); // forwards, wrapping around
    if (steps > length() / 2)
        steps -= length();
    scrollAlongTo(scrollPositionOf(current + steps), seconds);
}

void SpinnerList::showContent()
{
    if (selectedIndex() < 0 && length() > 0) {
        if (isVertical())
            setVerticalScrollPosition(scrollPositionOf(0));
        else
            setHorizontalScrollPosition(scrollPositionOf(0));
        List::setSelectedIndex(0);
    }
    List::showContent();
}
