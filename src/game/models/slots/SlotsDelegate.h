// The interface through which the slot machine's model calls the layers above it.
#pragma once
#include "runtime/core/Object.h"

class CommodityItem;
struct SlotMachineChanceTable;
struct SpinResult;

class SlotsDelegate : public Object {
public:
    /// Lets the tutorial replace `result.reward` in the player's first spins, of which `spinCount` came before
    /// this one. The reward becomes null if `table` lacks the scripted one.
    virtual void applyTutor(std::int32_t stake, std::int32_t spinCount, SpinResult& result,
        const SlotMachineChanceTable& table) = 0;
    /// Credits and saves a reward. Chests are stored, not opened.
    virtual void grant(CommodityItem* item) = 0;

    virtual void showNoMoney(const std::string& text) = 0;
    virtual void showLoadingWheel(bool shown) = 0;
    virtual void openDialog() = 0;
};
