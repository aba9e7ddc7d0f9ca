#include "game/utils/AbsoluteVersion.h"

#include "runtime/core/numbers.h"

double AbsoluteVersion::fromString(std::string_view version)
{
    double total = 0;
    for (const std::string& part : split(version, '.'))
        total = total * 1000 + toNumber(part);
    return total;
}
