// How many power-ups the player has. New ones are added when they have been shown to him.
#pragma once
#include "game/ui/bars/ResourceBar.h"

class EnergyBar : public ResourceBar {
public:
    explicit EnergyBar(bool hidePlusButton = false, Callback<> onTriggeredCallback = {});

protected:
    double getAnimationDuration(std::int64_t count) const override;

private:
    void followPlayer(bool animate);
};
