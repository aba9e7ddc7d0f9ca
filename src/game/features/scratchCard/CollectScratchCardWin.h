// Credits the win of a scratch card and sends its analytics event. A losing card gives nothing.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/scratchCard/ScratchResult.h"

class CollectScratchCardWin : public CommandBase {
public:
    /// The lobby's cash bar starts to count up after `lobbyBarsDelay` seconds.
    explicit CollectScratchCardWin(ScratchResult* result, double lobbyBarsDelay = 0)
        : result_(result), lobbyBarsDelay_(lobbyBarsDelay)
    {
    }

protected:
    void startExecution() override;

private:
    Ref<ScratchResult> result_;
    double lobbyBarsDelay_;
};
