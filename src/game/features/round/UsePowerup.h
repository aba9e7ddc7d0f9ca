// The player fires a power-up at his cards.
#pragma once
#include "game/core/CommandBase.h"

/// Fails when no round is on the screen; then he keeps it. It costs him nothing while he learns the game.
class UsePowerup : public CommandBase {
public:
    explicit UsePowerup(std::string powerup) : powerup_(std::move(powerup)) { }

protected:
    void startExecution() override;

private:
    std::string powerup_; // one of Powerup's names
};
