#include "game/models/chests/ChestDropCounts.h"

namespace {

ChestDropCounts::Range rangeOf(
    const google::protobuf::RepeatedPtrField<protocol::ChestDropWeightMessage>& weights)
{
    // Entries with weight 0 are ignored, unless all weights are 0.
    const bool anyWeight = std::ranges::any_of(weights, [](const auto& each) { return each.weight() != 0; });
    std::vector<std::int32_t> quantities;
    for (const auto& each : weights)
        if (each.weight() != 0 || !anyWeight)
            quantities.push_back(std::int32_t(each.quantity()));
    if (quantities.empty())
        return {};
    const auto [min, max] = std::ranges::minmax(quantities);
    return {min, max};
}

}

std::string ChestDropCounts::Range::toString(bool spacers) const
{
    if (min == max)
        return std::to_string(min);
    return std::to_string(min) + (spacers ? " - " : "-") + std::to_string(max);
}

ChestDropCounts::ChestDropCounts(const protocol::ChestDropMessage& drops)
    : cash(rangeOf(drops.cash_drop().weights()))
    , collections(rangeOf(drops.items_drop().quantity_weights()))
    , customizers(rangeOf(drops.chest_customizer_drop().weights()))
{
    for (const auto* drop :
        {&drops.normal_powerups_drop(), &drops.magic_powerups_drop(), &drops.rare_powerups_drop()}) {
        const Range range = rangeOf(drop->weights());
        powerups.min += range.min;
        powerups.max += range.max;
    }
}
