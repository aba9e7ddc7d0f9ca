// Shows who leads the tournament, and where the player is.
#pragma once
#include "game/commands/CommandBase.h"

class ShowLeaderboardDialog : public CommandBase {
protected:
    void startExecution() override;
};
