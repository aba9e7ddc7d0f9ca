// Makes the lobby's bars count up to the player's true balances. Until then the bars leave out the reserved
// amounts, which are credited but not yet shown. Cash comes first, then dust, then power-ups and quest progress.
#pragma once
#include "game/core/CommandBase.h"

class UpdateLobbyBarsTrueValue : public CommandBase {
public:
    /// The delay is in seconds.
    explicit UpdateLobbyBarsTrueValue(double delay = 0) : delay_(delay) { }

protected:
    void startExecution() override;

private:
    double delay_;
};
