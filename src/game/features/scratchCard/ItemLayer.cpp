/*
 * Shows a result in two steps: setScratchResult() stores it and marks the data invalid, and the
 * next draw() copies the amounts and multipliers into the cells.
 */
#include "game/features/scratchCard/ItemLayer.h"

#include "game/logging/sosTrace.h"

ItemLayer::ItemLayer(double width, double height) : LayoutGroup(make<Layout>(Layout::Direction::right, 3))
{
    setSize(width, height);
    for (Ref<ScratchItemRenderer>& cell : cells_) {
        cell = make<ScratchItemRenderer>();
        cell->setSize(width / 3, height / 3);
        addChild(cell);
    }
}

void ItemLayer::setScratchResult(ScratchResult* result)
{
    if (scratchResult_.get() == result)
        return;
    sosTrace("ItemLayer.set > scratchResult : " + (result ? result->toString() : "null"));
    scratchResult_ = result;
    invalidate(DATA);
}

void ItemLayer::draw()
{
    // A null result leaves the cells as they were.
    if (isInvalid(DATA) && scratchResult_)
        for (std::size_t i = 0; i < cells_.size(); ++i) {
            const ScratchCell& cell = scratchResult_->results()[i];
            cells_[i]->setScratchItem(cell.scratchItem);
            cells_[i]->setMultiplier(cell.attachedMultiplier);
            // The cells are reused, so a marker from the previous card must go.
            cells_[i]->hideWinningMarker();
        }
    LayoutGroup::draw();
}

void ItemLayer::highlightWinnings(const ScratchItem& primeItem)
{
    // The cells may still show the previous card if a draw is pending, so it must run before the
    // amounts are compared.
    validate();
    int marked = 0;
    // Three winning cells start after 0, 0.1 and 0.2 seconds.
    for (ScratchItemRenderer* cell : cells_)
        if (cell->scratchItem() && cell->scratchItem()->winningQuantity == primeItem.winningQuantity)
            cell->playWinAnimation(0.1 * marked++);
}
