// The weighted outcomes of one spin type at one stake. For the slot machine, a stake is the price of a spin, in cash.
#pragma once
#include "game/models/economy/WeightedList.h"
#include "game/models/slots/SlotMachineReward.h"

struct SlotMachineChanceTable : Object {
    /// Draws a reward. Returns null if the table is empty.
    Ref<SlotMachineReward> getResult() const { return weightedList.getRandomDrop().value_or(nullptr); }

    /// Returns the first reward whose rewardType is `type`, or null.
    SlotMachineReward* getRewardByType(std::string_view type) const
    {
        for (const auto& row : weightedList.weights())
            if (row.content->rewardType == type)
                return row.content;
        return nullptr;
    }

    std::string spinType; // see SpinType
    std::int32_t stake = 0;
    WeightedList<Ref<SlotMachineReward>> weightedList;
};
