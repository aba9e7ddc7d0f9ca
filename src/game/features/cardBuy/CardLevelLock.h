// Hangs on a card that the player's level does not open yet: a padlock, and the level that will.
#pragma once
#include "runtime/display/Image.h"

/// Fading it in and out is up to its card.
class CardLevelLock : public View {
public:
    /// Degrees, by which the padlock swings in.
    CardLevelLock(int unlockLevel, int padlockStartTweenAngle);

    // The padlock swings until it hangs still.
    void swingIn();
    void swingOut();
    /// The player has tapped the card.
    void shake();

private:
    void swing(double time, double rotation, Ease first = Ease::in);

    double startAngle_;
    Ref<Image> padlock_;
};
