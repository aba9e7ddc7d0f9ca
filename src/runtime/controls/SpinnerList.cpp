#include "runtime/controls/SpinnerList.h"

SpinnerList::SpinnerList(Ref<Layout> layout, Factory factory) : List(std::move(layout), std::move(factory))
{
    setEndless(this->layout()->direction());
}

double SpinnerList::pitch() const
{
    return std::max(1.0, (goesDown() ? rowSize().height : rowSize().width) + layout()->gap());
}

Rect SpinnerList::placeOf(int number) const
{
    Rect place = List::placeOf(0);
    (goesDown() ? place.y : place.x) += number * pitch();
    return place;
}

int SpinnerList::itemAtPlace(int number) const
{
    return length() > 0 ? (number % length() + length()) % length() : 0;
}

std::pair<int, int> SpinnerList::placesInView() const
{
    if (length() == 0)
        return {0, 0};
    const Rect first = placeOf(0);
    const double start = position() - (goesDown() ? first.y : first.x);
    const double end = start + (goesDown() ? ownHeight() : ownWidth());
    return {int(std::floor((start + layout()->gap()) / pitch())), int(std::ceil(end / pitch()))};
}

int SpinnerList::placeInMiddle(double position) const
{
    return int(std::lround((position - positionOf(0)) / pitch()));
}

ScrollAxis::Rest SpinnerList::restingPlace(const ScrollAxis& axis) const
{
    if (!axis.endless())
        return List::restingPlace(axis);
    const double place = positionOf(placeInMiddle(axis.thrown().place));
    return {place, 0.5 + std::abs(place - axis.position()) / (20 * pitch())};
}

void SpinnerList::rested()
{
    List::setSelectedIndex(itemAtPlace(placeInMiddle(position())));
    List::rested();
}

void SpinnerList::setSelectedIndex(int index)
{
    List::setSelectedIndex(index);
    scrollToIndex(index);
}

void SpinnerList::scrollToIndex(int index, double seconds)
{
    validate();
    if (length() == 0)
        return;
    const int now = placeInMiddle(position());
    int places = itemAtPlace(index - now);
    if (places > length() / 2)
        places -= length();
    scrollAlongTo(positionOf(now + places), seconds);
}

void SpinnerList::showContent()
{
    if (selectedIndex() < 0 && length() > 0) {
        if (goesDown())
            setVerticalScrollPosition(positionOf(0));
        else
            setHorizontalScrollPosition(positionOf(0));
        List::setSelectedIndex(0);
    }
    List::showContent();
}
