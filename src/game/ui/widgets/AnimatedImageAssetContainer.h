// A picture that grows and fades in when it has been awaited.
#pragma once
#include "game/ui/widgets/ImageAssetContainer.h"

class AnimatedImageAssetContainer : public ImageAssetContainer {
public:
    /// Also when it was there at once.
    bool forceAnimationOnSet = false;

    void setLoading() override;

protected:
    void showLoaded() override;

private:
    bool wasLoading_ = false;
};
