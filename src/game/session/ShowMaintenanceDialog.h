// Tells a player in the lobby that the game is closed for a while. The dialog's button loads everything anew.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/core/Tween.h"

class View;

/// Fails at once where it would disturb: in a round, with cards in hand, while another dialog ends the session anyway.
class ShowMaintenanceDialog : public CommandBase {
public:
    /// With `force` it opens at once, over everything.
    explicit ShowMaintenanceDialog(bool force = false) : force_(force) { }

protected:
    void startExecution() override;
    void stopInternal() override;

private:
    static bool disturbs();
    void show(bool overEverything);
    void onDialogAdded(const Ref<View>& dialog);

    bool force_;
    ClockId delayedForce_ = 0;
};
