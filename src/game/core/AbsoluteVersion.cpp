#include "game/core/AbsoluteVersion.h"

#include "runtime/core/numbers.h"

double AbsoluteVersion::fromString(std::string_view version)
{
    double total = 0;
    double weight = 1'000'000; // of the first component, however many follow
    for (const std::string& part : split(version, '.')) {
        total += toNumber(part) * weight;
        weight /= 1000;
    }
    return total;
}
