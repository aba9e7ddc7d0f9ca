// Scratch card tables for tests, the gallery and the benchmark.
#pragma once
#include "game/GameManager.h"
#include "game/models/scratchCard/ScratchCardModel.h"

/// Each row is {prize, multiplier, weight}; the weights add up to 100. A random value of 0 selects the first row, which
/// wins nothing. 0.99 selects the last row, which wins 100 x 5 = 500 cash.
inline constexpr std::array<ScratchItem, 9> scratchOutcomes{{{0, 1, 50}, {5, 1, 20}, {10, 1, 10}, {10, 2, 6},
    {20, 10, 5}, {50, 20, 3}, {2500, 1, 1}, {7, 1, 0}, {100, 5, 5}}};

/// Loads the outcomes into the model for both kinds of scratch card: "normal" (shown to the player as 20X), which costs
/// 10, and "high_rate" (shown as 50X), which costs 50. With `onlyNormal`, the second is left out.
inline ScratchCardModel* loadScratchTables(
    std::span<const ScratchItem> outcomes = scratchOutcomes, bool onlyNormal = false)
{
    protocol::StaticDataMessage data;
    for (const auto& [name, price] : {std::pair("normal", 10u), {"high_rate", 50u}}) {
        auto* lottery = data.add_scratch_lotteries();
        lottery->set_name(name);
        lottery->set_price(price);
        for (const ScratchItem& outcome : outcomes) {
            auto* row = lottery->add_weights();
            row->set_prize_quantity(std::uint32_t(outcome.winningQuantity));
            row->set_multiplier(std::uint32_t(outcome.multiplier));
            row->set_weight(float(outcome.weight));
        }
    }
    if (onlyNormal)
        data.mutable_scratch_lotteries()->RemoveLast();
    ScratchCardModel* model = gameManager()->scratchCardModel();
    // New players are offered scratch cards once they have more than 100 cash.
    model->deserializeConfig(data.scratch_lotteries(), 100);
    return model;
}
