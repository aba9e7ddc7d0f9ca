// Opens the store on a tab, or switches the tab of a store that is already open.
#pragma once
#include "game/core/CommandBase.h"

/// The store's tabs, in their order on the screen.
enum class StoreMode { CASH_MODE, POWERUPS_MODE, CHESTS_MODE };

class ShowStore : public CommandBase {
public:
    using enum StoreMode;

    /// Without `overCurrent` the store waits until the open dialogs have closed.
    explicit ShowStore(StoreMode mode = CASH_MODE, bool overCurrent = true)
        : mode_(mode), overCurrent_(overCurrent)
    {
    }

protected:
    void startExecution() override;

private:
    StoreMode mode_;
    bool overCurrent_;
};
