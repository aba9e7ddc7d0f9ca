// The bar that shows the player's cash. Winnings appear only after their reward animation.
#pragma once
#include "game/ui/bars/ResourceBar.h"

class CashBar : public ResourceBar {
public:
    /// The callback runs when the player taps the bar. A bar without a plus button ignores taps.
    explicit CashBar(bool hidePlusButton = false, Callback<> onTriggeredCallback = {});

private:
    void updateFromPlayer(bool animate);
};
