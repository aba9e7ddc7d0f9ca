// How a spin of the slot machine is paid for. The server's tables and analytics use these names.
#pragma once

struct SpinType {
    static constexpr const char* DEFAULT = "normal"; // paid with cash
    static constexpr const char* FREE = "free"; // won at the slot machine
    static constexpr const char* BONUS_MINIGAME = "bonus_minigame"; // won elsewhere, stored by the server
};
