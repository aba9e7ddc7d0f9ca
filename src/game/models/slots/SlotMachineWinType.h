// The class of a slot machine win, which selects how it is celebrated.
#pragma once

struct SlotMachineWinType {
    static constexpr std::string_view SIMPLE = "simple";
    static constexpr std::string_view BIG = "big";
    static constexpr std::string_view MEGA = "mega";
};
