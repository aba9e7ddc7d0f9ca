// Opens the store on a tab, or switches the tab of a store that is already open.
#pragma once
#include "game/core/CommandBase.h"

class ShowStore : public CommandBase {
public:
    static constexpr int CASH_MODE = 0, POWERUPS_MODE = 1, CHESTS_MODE = 2;

    /// Without `overCurrent` the store waits until the open dialogs have closed.
    explicit ShowStore(int mode = CASH_MODE, bool overCurrent = true) : mode_(mode), overCurrent_(overCurrent)
    {
    }

protected:
    void startExecution() override;

private:
    int mode_;
    bool overCurrent_;
};
