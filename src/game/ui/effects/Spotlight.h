// Darkness that shows the player only what he should look at next. It opens, moves and fades away.
#pragma once
#include "game/ui/effects/AlphaMask.h"

/// Touches reach what it shows, and the dark parts too unless it blocks them.
class Spotlight : public AlphaMask {
public:
    /// The hole opens round this point from another size.
    Spotlight(Point middle, Point startSize, bool blocksTouches);

    void show(const Rect& hole, double time, double delay = 0);
    /// It destroys itself at the end. The hole may grow meanwhile.
    void fadeAway(double delay = 0, std::optional<Point> toSize = {});

private:
    ClockId fading_ = 0;
};
