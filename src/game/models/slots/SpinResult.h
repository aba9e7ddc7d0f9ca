// The outcome of one spin of the slot machine.
#pragma once
#include "game/models/slots/SlotMachineReward.h"
#include "game/models/slots/SpinPattern.h"

struct SpinResult : Object {
    Ref<SlotMachineReward> reward;
    std::string spinType;
    std::string_view spinPattern = SpinPattern::SIMPLE;
    /// The reward type whose symbol each reel stops on. Empty until the reels stop.
    std::vector<std::string> rewardTypes;
};
