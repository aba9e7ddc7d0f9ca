// A flame with an "x2" sign, on the cell whose x2 power-up the player has collected. It burns while the card's rewards
// are doubled.
#pragma once
#include "runtime/display/Image.h"

class AnimationContainer;

class X2DaubFlame : public View {
public:
    X2DaubFlame();

    /// Sets the size of the flame, which shrinks as the time runs out; 1 is full size. Ignored during the initial
    /// flare-up.
    void setAnimationScale(double scale);
    /// Updates the image of the "x2" sign after the card skin has changed.
    void refreshSkinTextures();

private:
    Ref<AnimationContainer> flame_;
    Ref<Image> title_; // the "x2" sign, in front of the flame
};
