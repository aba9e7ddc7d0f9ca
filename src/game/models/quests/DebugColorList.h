// The colours that a developer has tried out on one part of a quest card.
#pragma once
#include "runtime/core/numbers.h"
#include "runtime/core/random.h"

class DebugColorList {
public:
    /// Returns the selected colour, or nullopt before the first call to step().
    std::optional<std::uint32_t> current() const
    {
        return colors_.empty() ? std::nullopt : std::optional(colors_[index_]);
    }

    /// Stepping past the end adds a random colour; stepping back wraps around.
    std::uint32_t step(bool forward)
    {
        if (colors_.empty() || (forward && index_ + 1 == colors_.size())) {
            index_ = colors_.size();
            colors_.push_back(toUint32(0xFFFF00 * randomDouble()));
        } else {
            index_ = (index_ + (forward ? 1 : colors_.size() - 1)) % colors_.size();
        }
        return colors_[index_];
    }

private:
    std::vector<std::uint32_t> colors_;
    std::size_t index_ = 0;
};
