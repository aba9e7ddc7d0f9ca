// Darkens the screen except for a bright hole, which shows the player where to look next. The hole can move.
#pragma once
#include "game/ui/effects/AlphaMask.h"

/// Touches always pass through the hole, and through the dark area unless `blocksTouches` is set.
class Spotlight : public AlphaMask {
public:
    /// The hole starts at this centre and size.
    Spotlight(Point middle, Point startSize, bool blocksTouches);

    /// Fades in, or moves if already shown, until only `hole` is bright. Times are in seconds.
    void show(const Rect& hole, double time, double delay = 0);
    /// Fades out, optionally resizing the hole, and then destroys itself.
    void fadeAway(double delay = 0, std::optional<Point> toSize = {});

private:
    ClockId fading_ = 0;
};
