// What the slot machine pays, by names such as "vaults" and "free_spins".
#pragma once

struct SlotMachineRewardType {
    /// How much is made of such a win: "mega", "big" or "simple".
    static const char* getWinType(std::string_view rewardType);
};
