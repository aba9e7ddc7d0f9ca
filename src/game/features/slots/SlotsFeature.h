// Connects the slot machine's model to the tutorial, the reward granting and the screen.
#pragma once
#include "game/models/slots/SlotsDelegate.h"

/// SlotsDelegate explains the functions.
class SlotsFeature : public SlotsDelegate {
public:
    /// Lets the tutorial replace the reward in `result` during the player's first spins.
    void applyTutor(std::int32_t stake, std::int32_t spinCount, SpinResult& result,
        const SlotMachineChanceTable& table) override;
    void grant(CommodityItem* item) override;
    void showNoMoney(const std::string& text) override;
    void showLoadingWheel(bool shown) override;
    /// Called when the slot machine's animations have loaded. Opens SlotsDialog, unless the player's round has begun in
    /// the meantime.
    void openDialog() override;
};
