// An image container that flips like a card to reveal its image after loading.
#pragma once
#include "game/ui/widgets/ImageAssetContainer.h"
#include "runtime/core/Tween.h"

class SoundAsset;

class FlipImageAssetContainer : public ImageAssetContainer {
public:
    /// The sound plays when the placeholder flips away.
    explicit FlipImageAssetContainer(SoundAsset* appearSoundAsset = nullptr);
    ~FlipImageAssetContainer() override;

    /// Flips even if the image was already loaded.
    bool forceAnimationOnSet = false;

    void setSource(Source source) override;
    void setLoading() override;

protected:
    void showLoaded() override;
    void loadedAtOnce() override { turns_ = false; }

private:
    /// The first half of the flip: turns the placeholder until it is seen edge-on.
    void turnAway(View* placeholder);
    /// The second half: turns the image towards the player.
    void turnIn();
    View* showTurning(Ref<View> face);
    void stopTurning();

    Ref<SoundAsset> appearSoundAsset_;
    ClockId turning_ = 0; // the tween of the current half
    bool turns_ = false; // the image had to be loaded, so it flips in
};
