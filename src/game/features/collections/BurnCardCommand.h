// Turns copies of a collection card or customizer into dust.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/collections/ICardData.h"

class BurnCardCommand : public CommandBase {
public:
    /// Burns `exchangeValue` copies, up to the card's burnableQuantity(), and credits the dust immediately. If
    /// `callBarsUpdate` is true, the lobby's bars then count up to the new amount. If it is false, the new dust stays
    /// reserved: the bars don't show it yet.
    BurnCardCommand(Ref<ICardData> card, int exchangeValue, bool callBarsUpdate = false);

protected:
    void startExecution() override;

private:
    Ref<ICardData> card_;
    int exchangeValue_;
    bool callBarsUpdate_;
};
