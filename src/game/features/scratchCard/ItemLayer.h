// The 3 x 3 grid of amounts under a scratch card's foil, filled column by column.
#pragma once
#include "game/features/scratchCard/ScratchItemRenderer.h"
#include "game/models/scratchCard/ScratchResult.h"
#include "runtime/controls/LayoutGroup.h"

class ItemLayer : public LayoutGroup {
public:
    ItemLayer(double width, double height);

    ScratchResult* scratchResult() const { return scratchResult_; }
    void setScratchResult(ScratchResult* result);
    /// Plays the win animation on each cell that shows the winning amount, which is the amount of `primeItem`. Call it
    /// only if the scratch card has won.
    void highlightWinnings(const ScratchItem& primeItem);

protected:
    void draw() override;

private:
    std::array<Ref<ScratchItemRenderer>, ScratchResult::CELL_COUNT> cells_;
    Ref<ScratchResult> scratchResult_;
};
