#include "game/ui/effects/SquareTweenLines.h"

#include "runtime/core/Clock.h"

void SquareTweenLines::show(View* container, double x, double y, double startWidth, double startHeight,
    int lineThick, double distance, double time, double alpha)
{
    auto lines = make<SquareTweenLines>(startWidth, startHeight, lineThick, distance);
    lines->setPosition(x, y);
    lines->setAlpha(alpha);
    container->addChildAt(lines, 0);
    animationClock.tween(lines, time)
        .to(property<&SquareTweenLines::value, &SquareTweenLines::setValue>, distance)
        .onComplete({lines, &View::destroy});
}

SquareTweenLines::SquareTweenLines(double startWidth, double startHeight, int lineThick, double distance)
    : startWidth_(startWidth), startHeight_(startHeight), lineThick_(lineThick), distance_(distance)
{
    setTouchable(false);
    for (auto& line : lines_)
        line = addChild(make<Quad>(0, 0, BLACK));
    place();
}

void SquareTweenLines::setValue(double value)
{
    if (value == value_)
        return;
    value_ = value;
    place();
}

void SquareTweenLines::place()
{
    const double thick =
        distance_ > 0 ? std::max(1.0, lineThick_ * (1 - value_ / distance_)) : double(lineThick_);
    // Distances from the centre to the middle of each line
    const double across = startWidth_ / 2 + lineThick_ / 2.0 + value_;
    const double down = startHeight_ / 2 + lineThick_ / 2.0 + value_;
    const auto& [top, bottom, left, right] = lines_;
    for (Quad* line : {top.get(), bottom.get()})
        line->setSize(startWidth_, thick);
    for (Quad* line : {left.get(), right.get()})
        line->setSize(thick, startHeight_);
    top->setPosition(-startWidth_ / 2, -down - thick / 2);
    bottom->setPosition(-startWidth_ / 2, down - thick / 2);
    left->setPosition(-across - thick / 2, -startHeight_ / 2);
    right->setPosition(across - thick / 2, -startHeight_ / 2);
}
