// Shows how a dauber looks in use: it stamps with its particle effect, every two seconds and on each press.
#pragma once
#include "game/models/skinning/SkinningDauberData.h"
#include "runtime/core/Timers.h"
#include "runtime/display/Image.h"

class AnimationContainer;
class XTextField;

/// Its origin is its centre. Developers also see the name of the particle effect, and can tap the name to switch to
/// the next effect.
class DauberPreview : public View {
public:
    DauberPreview();
    ~DauberPreview() override;

    /// Sets the dauber to show; may be null.
    void setDauber(SkinningDauberData* dauber);

private:
    void addEffectLabel();
    void stop();
    void checkLoaded();
    void playDaub();
    void showNextEffect();

    Ref<SkinningDauberData> dauber_;
    Ref<Image> image_;
    Weak<View> particles_;
    Ref<AnimationContainer> loadingAnimation_;
    Ref<XTextField> effectLabel_;
    TimerId repeatTimer_ = 0;
};
