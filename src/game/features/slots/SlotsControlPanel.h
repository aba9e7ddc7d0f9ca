// The panel below the slot machine, with BET, the bet display and SPIN.
#pragma once
#include "game/features/slots/BetDisplay.h"
#include "game/features/slots/SlotsButton.h"

/// Positions itself within SlotMachineView. Its pivot is at its bottom centre.
class SlotsControlPanel : public View {
public:
    SlotsControlPanel();

    SlotsButton* betButton() const { return betButton_; }
    SlotsButton* spinButton() const { return spinButton_; }
    BetDisplay* betDisplay() const { return betDisplay_; }
    void setButtonsEnabled(bool enabled);

    /// Shows the bet immediately.
    void showBet(std::int32_t bet);
    /// Shows "FREE!" instead of the bet.
    void showFree();
    /// If "FREE!" is shown, replaces it with the bet in a short animation. Otherwise does nothing.
    void restoreBet(std::int32_t bet);

private:
    void addButton(SlotsButton* button, double x, double width);

    Ref<SlotsButton> betButton_, spinButton_;
    Ref<BetDisplay> betDisplay_;
};
