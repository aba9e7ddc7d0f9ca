// The fill of the lobby's cash bonus bar. It grows from the left until the player can collect the next cash bonus.
#pragma once
#include "runtime/display/Image.h"

class AnimationContainer;
class ParticleExplosion;
class Quad;

class CashBonusFill : public View {
public:
    CashBonusFill();
    ~CashBonusFill() override;

    /// Tweens the fill to `ratio`, from 0 to 1.
    void setProgress(double ratio);
    /// Shows or hides the animated effects, such as the wave at the fill's right edge. They play while the player waits
    /// for the bonus.
    void showFillViews(bool show);
    /// Makes the fill pulse continuously, to show that the bonus is ready.
    void setPulsing(bool pulsing);

    void dispose() override;

private:
    void followFill();
    void addGlow();
    void addWave();
    void addLight();
    void addPuffs();

    Ref<Image> progressFillImage_, glass_;
    Ref<Quad> progressFillMask_; // as wide as the visible part of the fill
    Ref<View> window_ = make<View>(); // holds the effects, clipped to the bar's shape
    Ref<Image> progressGlow_, progressLight_;
    Ref<AnimationContainer> waveAnimation_;
    Ref<ParticleExplosion> progressParticles_;
};
