// The outcome of one spin of the slot machine.
#pragma once
#include "game/models/slots/SlotMachineReward.h"
#include "game/models/slots/SpinPattern.h"

struct SpinResult : Object {
    Ref<SlotMachineReward> reward;
    std::string spinType; // how the spin was paid for, see SpinType
    std::string_view spinPattern = SpinPattern::SIMPLE; // when each reel stops, see SpinPattern
    /// For each reel, the reward type whose symbol it stops on. Empty until the reels are about to stop.
    std::vector<std::string> rewardTypes;
};
