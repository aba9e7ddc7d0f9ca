// Makes the lobby bars count up to include the reserved amounts (credited but not yet shown): first cash,
// then dust, then power-ups and quest progress.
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
