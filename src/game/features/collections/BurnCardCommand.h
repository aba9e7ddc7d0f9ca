// Turns copies of a collection card or customizer into dust.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/collections/ICardData.h"

class BurnCardCommand : public CommandBase {
public:
    /// Burns `exchangeValue` copies, up to the card's burnableQuantity(), and credits the dust immediately. With
    /// `callBarsUpdate`, the lobby's bars then count up to the new amount.
    BurnCardCommand(Ref<ICardData> card, int exchangeValue, bool callBarsUpdate = false);

protected:
    void startExecution() override;

private:
    Ref<ICardData> card_;
    int exchangeValue_;
    bool callBarsUpdate_;
};
