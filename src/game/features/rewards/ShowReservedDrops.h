// Shows in the lobby the cards and looks that the player has just won, and then lets its bars catch up.
#pragma once
#include "game/core/CommandBase.h"

class ShowReservedDrops : public CommandBase {
public:
    /// Seconds
    explicit ShowReservedDrops(double delay = 0) : delay_(delay) { }

protected:
    void startExecution() override;

private:
    double delay_;
};
