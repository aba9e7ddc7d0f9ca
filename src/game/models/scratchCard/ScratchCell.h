// One of the nine cells of a scratch card.
#pragma once
#include "game/models/scratchCard/ScratchItem.h"

struct ScratchCell {
    /// The cell shows this item's `winningQuantity`. The player wins that amount only if three cells show it.
    ScratchItem scratchItem;
    /// Shown as a badge if above 1. On a winning cell it multiplies the prize.
    std::int32_t attachedMultiplier = 1;

    std::string toString() const
    {
        return "[ScratchCell attachedMultiplier=" + std::to_string(attachedMultiplier)
            + " scratchItem=" + scratchItem.toString() + "]";
    }
};
