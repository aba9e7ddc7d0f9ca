// The small moving parts around the slot machine: gear, arrows, flares, sparkles and particle bursts.
#pragma once
#include "game/features/slots/SlotsAnimationState.h"
#include "game/ui/effects/FlaresShineHelper.h"

/// Drawn in front of the machine, except for gear(), which the owner must add behind the machine.
class SlotsDecorations : public View {
public:
    SlotsDecorations();

    Image* gear() const { return gear_; }

    // The gear, arrows and flares move while the reels spin.
    void startSpinMotion();
    void stopSpinMotion();
    /// The sparkles start when this view is created and play until this call.
    void stopSparkles();

    /// Plays a burst of particles in the colours of the theme, hell or heaven.
    void burstThemeSparks(SlotsAnimationState::Type theme);
    /// Emits star and gear particles from the lever. `animationFps` is the machine's animation speed, which quick
    /// taps on SPIN raise (see SpeedSpinMode). The higher it is, the more particles; at normal speed there are none.
    void burstSpeedParticles(int animationFps);

private:
    void addSparkles(std::string_view texture, const std::vector<Point>& points, int intervalMs);
    void turnGear();
    void runFlarePass(double delay);

    Ref<Image> gear_, leftArrow_, rightArrow_;
    Ref<View> flares_ = make<View>();
    std::vector<Ref<FlaresShineHelper>> sparkles_;
    bool spinning_ = false;
};
