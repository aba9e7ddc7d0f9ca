// The small moving parts around the slot machine: gear, arrows, flares, sparkles and particle bursts.
#pragma once
#include "game/features/slots/SlotsAnimationState.h"
#include "game/ui/effects/FlaresShineHelper.h"

/// Lies in front of the machine. Only the gear belongs behind it, so the owner adds that.
class SlotsDecorations : public View {
public:
    SlotsDecorations();

    Image* gear() const { return gear_; }

    void startSpinMotion();
    void stopSpinMotion();
    void stopSparkles();

    void burstThemeSparks(SlotsAnimationState::Type theme);
    /// Stars and gears fly off the lever: more at higher frame rates, and none at the normal one.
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
