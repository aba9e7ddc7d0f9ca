#include "runtime/display/Touch.h"

#include "runtime/display/View.h"

bool Touch::on(const View* view) const
{
    const View* touched = target;
    return touched && view->contains(touched);
}

Point Touch::in(const View* view) const
{
    constexpr Point nowhere{-1e9, -1e9}; // for views with a singular transform
    return view->globalToLocal(position).value_or(nowhere);
}

const Touch* Touches::on(const View* view) const
{
    const auto found = std::ranges::find_if(all_, [&](const Touch& touch) { return touch.on(view); });
    return found == all_.end() ? nullptr : &*found;
}

const Touch* Touches::on(const View* view, TouchPhase phase) const
{
    const auto found = std::ranges::find_if(
        all_, [&](const Touch& touch) { return touch.phase == phase && touch.on(view); });
    return found == all_.end() ? nullptr : &*found;
}

const Touch& Touches::changed() const
{
    return *std::ranges::find(all_, changed_, &Touch::id);
}
