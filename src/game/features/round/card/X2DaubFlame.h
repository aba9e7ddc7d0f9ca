// The flame on the cell that activated x2. It burns for as long as x2 lasts.
#pragma once
#include "runtime/display/Image.h"

class AnimationContainer;

class X2DaubFlame : public View {
public:
    X2DaubFlame();

    /// Shrinks the flame as the time runs out. Ignored during the initial flare-up.
    void setAnimationScale(double scale);
    void refreshSkinTextures();

private:
    Ref<AnimationContainer> flame_;
    Ref<Image> title_;
};
