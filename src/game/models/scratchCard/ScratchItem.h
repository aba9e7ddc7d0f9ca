// One outcome in a scratch card's probability table. It pays `winningQuantity` times `multiplier`.
#pragma once
#include "runtime/core/numbers.h"

struct ScratchItem {
    std::int32_t winningQuantity = 0; // in cash; 0 for a losing card
    std::int32_t multiplier = 0;
    double weight = 0;

    std::string toString() const
    {
        return "[ScratchItem weight=" + numberText(weight) + " multiplier=" + std::to_string(multiplier)
            + " winningQuantity=" + std::to_string(winningQuantity) + "]";
    }

    bool operator==(const ScratchItem&) const = default;
};
