// One thing that the slot machine can pay.
#pragma once
#include "runtime/core/Object.h"

struct SlotMachineReward : Object {
    explicit SlotMachineReward(std::string rewardType) : rewardType(std::move(rewardType)) { }

    std::string rewardType; // "cash1", "no_win"
};
