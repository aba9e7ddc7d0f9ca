// One of the nine cells of a scratch card.
#pragma once
#include "game/models/scratchCard/ScratchItem.h"

struct ScratchCell {
    ScratchItem scratchItem; // the cell shows its winningQuantity
    std::int32_t attachedMultiplier = 1; // shown as a badge if above 1

    std::string toString() const
    {
        return "[ScratchCell attachedMultiplier=" + std::to_string(attachedMultiplier)
            + " scratchItem=" + scratchItem.toString() + "]";
    }
};
