// An animated hand that points at what the player should tap next.
#pragma once
#include "game/assets/AnimationContainer.h"

/// The view's position is that of the fingertip.
class TutorialHand : public AnimationContainer {
public:
    TutorialHand();

    /// Plays the tapping animation again and again, with a pause of `playDelay` seconds in between.
    void point(double playDelay);

private:
    void tap();

    double playDelay_ = 0;
    ClockId nextTap_ = 0;
};
