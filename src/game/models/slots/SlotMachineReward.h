// One thing that the slot machine can pay.
#pragma once
#include "game/models/economy/CommodityItem.h"

struct SlotMachineReward : Object {
    explicit SlotMachineReward(std::string rewardType) : rewardType(std::move(rewardType)) { }

    std::string rewardType; // "cash1", "no_win"
    Ref<CommodityItem> commodityItem; // none for no win
};
