#include "game/models/offers/parseThresholds.h"

#include "runtime/core/numbers.h"

std::optional<ValueDataTable> parseThresholds(std::string_view raw, std::size_t kindCount)
{
    const std::vector<std::string> entries = split(raw, ',');
    std::map<double, Value> kinds;
    for (std::size_t kind = 0; kind < std::min(entries.size(), kindCount); ++kind) {
        const double threshold = toNumber(entries[kind]);
        if (!std::isnan(threshold))
            kinds[threshold] = kind;
    }
    if (kinds.empty())
        return {};
    return ValueDataTable(std::move(kinds));
}
