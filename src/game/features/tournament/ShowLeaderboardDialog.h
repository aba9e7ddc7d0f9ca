// Shows who leads the tournament, and where the player is. There is no such dialog yet: only the log tells that it was
// asked for.
#pragma once
#include "game/core/CommandBase.h"

class ShowLeaderboardDialog : public CommandBase {
protected:
    void startExecution() override;
};
