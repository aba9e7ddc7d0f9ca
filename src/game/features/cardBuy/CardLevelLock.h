// The padlock and unlock level shown on a card that the player's level is too low for.
#pragma once
#include "runtime/display/Image.h"

/// BuyCardButton fades it in and out.
class CardLevelLock : public View {
public:
    /// The padlock swings in from the given angle, in degrees.
    CardLevelLock(int unlockLevel, int padlockStartTweenAngle);

    /// Swings the padlock until it comes to rest, while the lock fades in.
    void swingIn();
    /// Swings the padlock aside, while the lock fades out.
    void swingOut();
    /// Shakes the padlock when the locked card is tapped.
    void shake();

private:
    /// Swings the padlock to the middle and on to `rotation`, in `time` seconds. Then it swings back and forth, less
    /// far each time, until it rests. `first` is the easing of the very first movement, to the middle.
    void swing(double time, double rotation, Ease first = Ease::in);

    double startAngle_;
    Ref<Image> padlock_;
};
