#include "game/models/slots/SlotMachineRewardType.h"

const char* SlotMachineRewardType::getWinType(std::string_view rewardType)
{
    constexpr std::array<std::string_view, 5> mega{"vaults", "sacks", "cases", "super_chest", "gold_chest"};
    constexpr std::array<std::string_view, 3> big{"packs", "free_spins", "instabingo"};
    return std::ranges::find(mega, rewardType) != mega.end() ? "mega"
        : std::ranges::find(big, rewardType) != big.end()    ? "big"
                                                             : "simple";
}
