// What a spin of the slot machine can win at one stake, and how easily.
#pragma once
#include "game/models/economy/WeightedList.h"
#include "game/models/slots/SlotMachineReward.h"

struct SlotMachineChanceTable : Object {
    /// The first of that type, or none.
    SlotMachineReward* getRewardByType(std::string_view type) const
    {
        for (const auto& row : weightedList.weights())
            if (row.content->rewardType == type)
                return row.content;
        return nullptr;
    }

    WeightedList<Ref<SlotMachineReward>> weightedList;
};
