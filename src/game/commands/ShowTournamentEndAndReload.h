// Leads the player from one tournament to the next.
#pragma once
#include "game/commands/CommandBase.h"

class ShowTournamentEndAndReload : public CommandBase {
protected:
    void startExecution() override;
};
