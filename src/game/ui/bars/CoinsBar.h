// The cash bar on the player's profile; "coins" means cash. It bounces as it counts up, and a tap opens the store.
#pragma once
#include "game/ui/bars/ResourceBar.h"

class Player;

class CoinsBar : public ResourceBar {
public:
    explicit CoinsBar(bool hidePlusButton = false);

    /// An increase is animated in steps.
    void setValue(std::uint32_t value) override;
    void setWithoutAnimation(std::uint32_t value);

private:
    void updateFromPlayer();
    void openStore();
    void bounce();
    void stopBouncing();

    Ref<Player> player_; // the current player when the bar was created, or null
    std::uint32_t bounceTarget_ = 0; // the value to count up to
};
