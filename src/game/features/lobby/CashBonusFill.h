// What fills the cash bonus bar: a light that flows in on the left, with a wave at its front while it rises.
#pragma once
#include "runtime/display/Image.h"

class AnimationContainer;
class ParticleExplosion;
class Quad;

class CashBonusFill : public View {
public:
    CashBonusFill();
    ~CashBonusFill() override;

    /// Glides to this part of the bar, from 0 to 1.
    void setProgress(double ratio);
    /// While the time runs the fill is lively.
    void showFillViews(bool show);
    /// The bonus waits to be taken: the fill pulses without end.
    void setPulsing(bool pulsing);

    void dispose() override;

private:
    void followFill();
    void addGlow();
    void addWave();
    void addLight();
    void addPuffs();

    Ref<Image> progressFillImage_, glass_;
    Ref<Quad> progressFillMask_; // in the fill's own units
    Ref<View> window_ = make<View>(); // of the bar's shape, with all that is lively
    Ref<Image> progressGlow_, progressLight_;
    Ref<AnimationContainer> waveAnimation_;
    Ref<ParticleExplosion> progressParticles_;
};
