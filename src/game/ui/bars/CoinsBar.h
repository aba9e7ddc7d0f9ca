// The cash of a player on his profile. It rises in bounces, and a tap opens the store.
#pragma once
#include "game/ui/bars/ResourceBar.h"

class Player;

class CoinsBar : public ResourceBar {
public:
    explicit CoinsBar(bool hidePlusButton = false);

    /// A rise is shown step by step.
    void setValue(std::uint32_t value) override;
    void setWithoutAnimation(std::uint32_t value);

private:
    void followPlayer();
    void openStore();
    void bounce();
    void stopBouncing();

    Ref<Player> player_; // who was there first, whoever signs in later
    std::uint32_t bounceTarget_ = 0;
};
