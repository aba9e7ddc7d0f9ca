// Leads the player from one tournament to the next.
#pragma once
#include "game/core/CommandBase.h"

class ShowTournamentEndAndReload : public CommandBase {
protected:
    void startExecution() override;
};
