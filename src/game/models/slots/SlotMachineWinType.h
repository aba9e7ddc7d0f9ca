// How a slot machine win is celebrated. Each reward has one of these types (see SlotMachineRewardType::getWinType()).
#pragma once

struct SlotMachineWinType {
    static constexpr std::string_view SIMPLE = "simple";
    static constexpr std::string_view BIG = "big";
    static constexpr std::string_view MEGA = "mega";
};
