// Shows the maintenance notice in the lobby. The dialog's button reloads the game.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/core/Tween.h"

class View;

/// Unless forced, fails immediately during a round, while the player holds cards, or if another dialog is already
/// ending the session.
class ShowMaintenanceDialog : public CommandBase {
public:
    /// `force` opens the dialog immediately, above everything else.
    explicit ShowMaintenanceDialog(bool force = false) : force_(force) { }

protected:
    void startExecution() override;
    void stopInternal() override;

private:
    static bool wouldInterrupt();
    void show(bool overEverything);
    void onDialogAdded(const Ref<View>& dialog);

    bool force_;
    ClockId forceCall_ = 0; // opens the dialog above all others if it has been waiting for two minutes
};
