// A hand that taps what the player should touch next.
#pragma once
#include "game/assets/AnimationContainer.h"

/// Its finger ends where it is placed.
class TutorialHand : public AnimationContainer {
public:
    TutorialHand();

    /// Begins to tap, and does so again each time after a pause in seconds.
    void point(double playDelay);

private:
    void tap();

    double playDelay_ = 0;
    ClockId nextTap_ = 0;
};
