// The interface through which the slot machine's model calls the layers above it.
#pragma once
#include "runtime/core/Object.h"

class CommodityItem;
struct SlotMachineChanceTable;
struct SpinResult;

class SlotsDelegate : public Object {
public:
    /// Lets the tutorial choose the rewards of the player's first spins, by replacing `result.reward`. `spinCount` is
    /// the number of these spins that the player has already made. The reward is taken from `table`. It becomes null if
    /// `table` does not contain the reward that the tutorial has chosen.
    virtual void applyTutor(std::int32_t stake, std::int32_t spinCount, SpinResult& result,
        const SlotMachineChanceTable& table) = 0;
    /// Credits and saves a reward. Chests are stored, not opened.
    virtual void grant(CommodityItem* item) = 0;

    virtual void showNoMoney(const std::string& text) = 0;
    virtual void showLoadingWheel(bool shown) = 0;
    /// Opens the slot machine.
    virtual void openDialog() = 0;
};
