// A progress bar for level-ups: it can fill completely, clear and fill again.
#pragma once
#include "game/features/results/AnimatedProgressBar.h"

class OverrunAnimatedProgressBar : public AnimatedProgressBar {
public:
    using AnimatedProgressBar::AnimatedProgressBar;

    void overrunAnimateValues(
        double progress, double duration = 1, double delay = 0, bool showOverrun = false);
    /// Plays the second half of a level-up: fills from empty to `progress`.
    void completeOverrunProgress(double progress);

private:
    void sweepFlare(double delay);
};
