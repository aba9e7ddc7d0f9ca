// Opens a store chest: the premium one that the player has just bought, or the free one.
#pragma once
#include "game/core/CommandBase.h"

class ClaimBoughtChest : public CommandBase {
public:
    explicit ClaimBoughtChest(bool free) : free_(free) { }

protected:
    void startExecution() override;

private:
    bool free_;
};
