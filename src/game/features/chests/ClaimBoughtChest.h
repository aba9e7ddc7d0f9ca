// Opens a chest from the store: one that the player has just paid for, or the free one that each player gets once.
#pragma once
#include "game/core/CommandBase.h"

class ClaimBoughtChest : public CommandBase {
public:
    /// `free` selects the free chest instead of a paid one. `isReported` means that analytics already knows of the
    /// purchase.
    explicit ClaimBoughtChest(bool free, bool isReported = false) : free_(free), isReported_(isReported) { }

protected:
    void startExecution() override;

private:
    bool free_, isReported_;
};
