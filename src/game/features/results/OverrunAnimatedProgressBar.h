// A progress bar that can show a level-up (an "overrun"): it fills completely, empties and fills again.
#pragma once
#include "game/features/results/AnimatedProgressBar.h"

class OverrunAnimatedProgressBar : public AnimatedProgressBar {
public:
    using AnimatedProgressBar::AnimatedProgressBar;

    /// Fills the bar to `progress`. With `showOverrun`, first fills it completely and empties it. Times are in seconds.
    void overrunAnimateValues(
        double progress, double duration = 1, double delay = 0, bool showOverrun = false);
    /// The last step of a level-up: fills the emptied bar to `progress`. overrunAnimateValues() calls it by itself.
    void completeOverrunProgress(double progress);

private:
    void sweepFlare(double delay);
};
