// Shows a dialog with the result of the tournament that has ended, then switches to the next one and reloads the game
// screen.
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
