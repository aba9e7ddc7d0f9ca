// Burns on the cell that has doubled its card, as long as the card stays doubled.
#pragma once
#include "runtime/display/Image.h"

class AnimationContainer;

class X2DaubFlame : public View {
public:
    X2DaubFlame();

    /// Smaller as the time runs out. Without effect while it flares up.
    void setAnimationScale(double scale);
    void refreshSkinTextures();

private:
    Ref<AnimationContainer> flame_;
    Ref<Image> title_;
};
