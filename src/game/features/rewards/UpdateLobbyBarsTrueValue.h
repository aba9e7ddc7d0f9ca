// Lets the lobby's bars show what the player really has: first his cash, then his dust, then the rest.
#pragma once
#include "game/core/CommandBase.h"

class UpdateLobbyBarsTrueValue : public CommandBase {
public:
    /// Seconds
    explicit UpdateLobbyBarsTrueValue(double delay = 0) : delay_(delay) { }

protected:
    void startExecution() override;

private:
    double delay_;
};
