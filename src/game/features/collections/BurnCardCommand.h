// Turns copies of a collection card or customizer into dust.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/collections/ICardData.h"

class BurnCardCommand : public CommandBase {
public:
    /// Burns at most the card's burnableQuantity(). The dust stays reserved until the lobby bars are updated,
    /// which `callBarsUpdate` schedules.
    BurnCardCommand(Ref<ICardData> card, int exchangeValue, bool callBarsUpdate = false);

protected:
    void startExecution() override;

private:
    Ref<ICardData> card_;
    int exchangeValue_;
    bool callBarsUpdate_;
};
