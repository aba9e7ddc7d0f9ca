// The bar that shows the player's power-up count. Power-ups that the player has just won are counted only after
// their reward animation.
#pragma once
#include "game/ui/bars/ResourceBar.h"

class EnergyBar : public ResourceBar {
public:
    /// The callback runs when the player taps the bar or its plus button.
    explicit EnergyBar(bool hidePlusButton = false, Callback<> onTriggeredCallback = {});

protected:
    double getAnimationDuration(std::int64_t count) const override;

private:
    void updateFromPlayer(bool animate);
};
