#include "game/utils/AbsoluteVersion.h"

#include "runtime/core/numbers.h"

double AbsoluteVersion::fromString(std::string_view version)
{
    constexpr std::size_t usualParts = 3;
    std::vector<std::string> parts = split(version, '.');
    parts.resize(std::max(parts.size(), usualParts));
    double total = 0;
    for (const std::string& part : parts)
        total = total * 1000 + toNumber(part);
    return total;
}
