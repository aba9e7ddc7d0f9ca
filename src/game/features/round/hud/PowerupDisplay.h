// The power-up meter. Three daubs charge it; a tap then fires one of the player's power-ups at their cards.
#pragma once
#include "game/ui/effects/ParticleExplosion.h"
#include "runtime/controls/Control.h"
#include "runtime/core/Clock.h"

class Button;
class PowerupMask;

/// If the player has no power-ups, it never charges and a tap opens the store.
class PowerupDisplay : public Control {
public:
    static constexpr int FULL_CHARGE_STEPS = 3;

    PowerupDisplay();
    ~PowerupDisplay() override;

    /// Adds one charge step after a daub.
    void advance();
    /// Called on a tap. Fires activePowerup() if the meter is full. Otherwise opens the store if the player has no
    /// power-ups, and does nothing if they have some.
    void usePowerup();
    /// Empties the meter for a new round.
    void reset();
    /// Stops listening for power-up changes at the end of the round.
    void stripListeners();

    int charge() const { return charge_; }
    /// The power-up that the next tap fires. It is chosen when the meter is full, and empty until then.
    const std::optional<std::string>& activePowerup() const { return activePowerup_; }
    /// The displayed fill, from 0 to 1.
    double progress() const;
    void setProgress(double progress);

protected:
    void stageChanged(bool shown) override;

private:
    bool isFull() const { return charge_ == FULL_CHARGE_STEPS; }

    void onTap();
    void onPowerupsChanged();
    void choosePowerup();
    void discharge();
    /// Lets the fill rise a little and fall back, after a daub by a player without power-ups.
    void tweenEmptyEnergy();
    /// Animates only the fill.
    void moveProgress(double target, double time, Ease curve, Callback<> onComplete = {});
    /// Animates the fill to the current charge, together with the effects around it.
    void tweenProgress(
        int previousCharge, double time, double overlayTime, Ease curve, Callback<> onComplete);
    void swellOverlay(double up, double down);
    void flashRadius(double delay, double in, double hold, double out);
    void showFull();
    void showFullChargeAnimations(double time);
    void showLightRing(double delay);
    void turnShine();
    ParticleExplosion* puffs(Ref<ParticleExplosion>& emitter, std::vector<Color> colors);
    void refreshIconAndBg(bool animate, bool withShake = false);
    void startShakeCycle();
    void refreshHandCursor();

    int charge_ = 0;
    bool isDischarging_ = false; // daubs don't count meanwhile
    std::optional<std::string> activePowerup_;
    int usedCount_ = 0; // in the current round
    bool hasPowerups_ = false; // whether the meter looks as if the player has power-ups

    Ref<Image> fill_;
    Ref<PowerupMask> mask_;
    Ref<View> radius_; // the radial line at the edge of the fill
    /// The energy icon is shown while the meter charges, and the power-up icon when it is full.
    /// The overlay is an image that lies on the fill.
    Ref<Image> overlay_, iconBg_, energyIcon_, powerupIcon_, shine_;
    Ref<Button> tapArea_;
    Ref<ParticleExplosion> greenPuffs_, whitePuffs_, emptyPuffs_;
    ClockId progressTween_ = 0, nextShake_ = 0;
};
