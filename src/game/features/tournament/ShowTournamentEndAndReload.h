// Shows the stored tournament result, then switches to the pending tournament.
#pragma once
#include "game/core/CommandBase.h"

/// Finishes once the dialog has been closed and the switch has been made. Never fails.
class ShowTournamentEndAndReload : public CommandBase {
protected:
    void startExecution() override;

private:
    void onDialogClose();
    void switchTournament();
};
