// What came of a spin of the slot machine.
#pragma once
#include "game/models/slots/SlotMachineReward.h"

struct SpinResult : Object {
    Ref<SlotMachineReward> reward;
    std::string spinType; // "normal" when the player has paid for it
};
