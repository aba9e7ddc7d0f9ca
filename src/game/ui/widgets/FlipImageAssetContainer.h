// A picture that turns up like a card when it has been awaited.
#pragma once
#include "game/ui/widgets/ImageAssetContainer.h"
#include "runtime/core/Tween.h"

class SoundAsset;

class FlipImageAssetContainer : public ImageAssetContainer {
public:
    /// The sound of a loading skin that turns away.
    explicit FlipImageAssetContainer(SoundAsset* appearSoundAsset = nullptr);
    ~FlipImageAssetContainer() override;

    /// Also when the picture was there at once.
    bool forceAnimationOnSet = false;

    void setSource(Source source) override;
    void setLoading() override;

protected:
    void showLoaded() override;
    void loadedAtOnce() override { turns_ = false; }

private:
    void turnAway(View* skin);
    void turnIn();
    View* showTurning(Ref<View> face);
    void stopTurning();

    Ref<SoundAsset> appearSoundAsset_;
    ClockId turning_ = 0;
    bool turns_ = false;
};
