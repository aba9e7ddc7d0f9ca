// Opens a chest from the store: one that the player has just paid for, or the free one that each player gets once.
#pragma once
#include "game/core/CommandBase.h"

class ClaimBoughtChest : public CommandBase {
public:
    /// `free` selects the free chest instead of a paid one.
    explicit ClaimBoughtChest(bool free) : free_(free) { }

protected:
    void startExecution() override;

private:
    bool free_;
};
