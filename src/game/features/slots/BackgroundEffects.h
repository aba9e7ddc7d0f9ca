// The full-stage layer behind the slot machine that celebrates big wins: with flames and smoke in the machine's hell
// theme, with rays of light in its heaven theme.
#pragma once
#include "game/features/slots/SlotsAnimationState.h"
#include "runtime/controls/Control.h"

/// The owner sizes it to cover the stage.
class BackgroundEffects : public Control {
public:
    /// Replaces the running effect with that of a theme. `isShort` shortens the hell theme's smoke.
    void showWinEffect(SlotsAnimationState::Type type, bool isShort = false);
    /// Animates the effect away and empties the layer.
    void completeEffect();

private:
    void showHeavenEffect();
    View* addRays(double alpha, double turn);
    void showHellEffect(bool isShort);
    void showHellParticles(std::uint32_t milliseconds);
    void clean();

    std::optional<SlotsAnimationState::Type> type_;
    Ref<View> background_, topRays_, bottomRays_;
};
