// An image container that scales and fades its image in after loading.
#pragma once
#include "game/ui/widgets/ImageAssetContainer.h"

class AnimatedImageAssetContainer : public ImageAssetContainer {
public:
    /// Animates even if the image was already loaded.
    bool forceAnimationOnSet = false;

    void setLoading() override;

protected:
    void showLoaded() override;

private:
    bool wasLoading_ = false;
};
