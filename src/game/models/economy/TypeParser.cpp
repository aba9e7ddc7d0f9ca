#include "game/models/economy/TypeParser.h"

int TypeParser::parseFromString(std::string_view text)
{
    constexpr std::array<std::string_view, 9> names{"CASH", "ENERGY", "SCORE", "POWERUP", "REAL",
        "POWERUP_NORMAL", "POWERUP_MAGIC", "POWERUP_RARE", "DUST"};
    const auto found = std::ranges::find(names, text);
    return found == names.end() ? -1 : int(found - names.begin());
}
