// Fires a power-up at the player's cards.
#pragma once
#include "game/core/CommandBase.h"

/// Fails without consuming the power-up if no round is shown. Power-ups are free during the tutorial.
class UsePowerup : public CommandBase {
public:
    explicit UsePowerup(std::string powerup) : powerup_(std::move(powerup)) { }

protected:
    void startExecution() override;

private:
    std::string powerup_; // one of the Powerup names
};
