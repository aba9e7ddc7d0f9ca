// Opens the store, or turns an open one to another tab. There is none yet: only the log tells that it was asked for.
#pragma once
#include "game/core/CommandBase.h"

class ShowStore : public CommandBase {
public:
    static constexpr int CASH_MODE = 0, POWERUPS_MODE = 1, CHESTS_MODE = 2;

    /// `overCurrent` opens it over the dialog that there is; otherwise it waits for its turn.
    explicit ShowStore(int mode = CASH_MODE, bool overCurrent = true) : mode_(mode), overCurrent_(overCurrent)
    {
    }

protected:
    void startExecution() override;

private:
    int mode_;
    bool overCurrent_;
};
