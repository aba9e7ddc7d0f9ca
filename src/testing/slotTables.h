// Slot machine tables for tests and the gallery: every reward, for paid and free spins, at the stakes (prices of a
// spin) 5, 10 and 25.
#pragma once
#include "game/models/slots/SlotsModel.h"

struct SlotPrize {
    const char* type;
    /// The quantity. For cash (vaults, sacks, cases, packs, cash1 and cash2), it is multiplied by the stake. It is 0
    /// for free spins, because slotTables() sets their number for each stake.
    std::uint32_t count;
    std::int32_t weight; // the weights add up to 1000
};

inline constexpr std::array slotPrizes{SlotPrize{"free_spins", 0, 30}, SlotPrize{"super_chest", 1, 3},
    SlotPrize{"gold_chest", 1, 12}, SlotPrize{"instabingo", 1, 10}, SlotPrize{"three_daubs", 2, 45},
    SlotPrize{"dust", 15, 90}, SlotPrize{"cash1", 1, 260}, SlotPrize{"vaults", 100, 2},
    SlotPrize{"sacks", 40, 5}, SlotPrize{"cases", 20, 14}, SlotPrize{"packs", 8, 40},
    SlotPrize{"cash2", 3, 120}, SlotPrize{"no_win", 0, 369}};

/// A win of free spins gives 2, 3 or 4 of them, by stake. Rows of `missingSpinType` are left out.
inline protocol::StaticDataMessage slotTables(std::string_view missingSpinType = "")
{
    protocol::StaticDataMessage data;
    const auto addQuantity = [&data](const char* table, const std::string& entry, std::uint32_t count) {
        auto* row = data.add_genericdropdata();
        row->set_type(table);
        row->set_entry(entry);
        row->set_weight(count);
    };
    for (const SlotPrize& prize : slotPrizes)
        addQuantity("slotsWinningsQuantities", prize.type, prize.count);
    for (const auto& [stake, freeSpins] : {std::pair(10, 3u), {5, 2u}, {25, 4u}}) {
        addQuantity("freeSpinsByBet", std::to_string(stake), freeSpins);
        for (const char* spinType : {SpinType::DEFAULT, SpinType::FREE})
            for (const SlotPrize& prize : slotPrizes) {
                if (spinType == missingSpinType)
                    continue;
                auto* row = data.add_slotmachinestatic();
                row->set_stake(stake);
                row->set_type(spinType);
                row->set_winningcombo(prize.type);
                row->set_weight(prize.weight);
            }
    }
    return data;
}

/// Replaces the random source so that every spin selects the given reward of slotTables().
inline void rigSlotMachine(std::string_view rewardType)
{
    double before = 0;
    for (const SlotPrize& prize : slotPrizes) {
        if (prize.type == rewardType)
            randomSource = [number = (before + prize.weight / 2.0) / 1000] { return number; };
        before += prize.weight;
    }
}

/// Returns the reward type that three reel symbols stand for. Three equal symbols win the reward of that name.
/// Otherwise, one banknote (the symbol "cash2") wins "cash1", and no banknote means "no_win". The machine must never
/// show exactly two banknotes. For them, the function returns "two notes", which is no reward type, so the test fails.
inline std::string winShownBy(const std::vector<std::string>& symbols)
{
    if (std::ranges::count(symbols, symbols[0]) == 3)
        return symbols[0];
    const auto notes = std::ranges::count(symbols, "cash2");
    return notes == 0 ? "no_win" : notes == 1 ? "cash1" : "two notes";
}
