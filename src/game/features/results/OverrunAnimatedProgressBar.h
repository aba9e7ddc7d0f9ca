// A bar that can run full, be swept clean, and fill again: the player has reached another level.
#pragma once
#include "game/features/results/AnimatedProgressBar.h"

class OverrunAnimatedProgressBar : public AnimatedProgressBar {
public:
    using AnimatedProgressBar::AnimatedProgressBar;

    void overrunAnimateValues(
        double progress, double duration = 1, double delay = 0, bool showOverrun = false);
    /// The second half: fills from nothing.
    void completeOverrunProgress(double progress);

private:
    void sweepFlare(double delay);
};
