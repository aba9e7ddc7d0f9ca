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
    void swing(double time, double rotation, Ease first = Ease::in);

    double startAngle_;
    Ref<Image> padlock_;
};
