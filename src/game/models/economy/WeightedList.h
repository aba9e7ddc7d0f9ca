// A list for weighted random selection.
#pragma once
#include "game/logging/sosTrace.h"
#include "protocol/records.h"
#include "runtime/core/random.h"

template <class Content>
class WeightedList {
public:
    struct WeightedItem {
        double adjustedWeight; // the sum of all weights up to and including this one
        double weight;
        Content content;
    };

    /// A NaN or negative weight counts as 0.
    void addWeightedItem(Content content, double weight)
    {
        totalWeight_ += protocol::validWeight(weight);
        weights_.push_back({totalWeight_, weight, std::move(content)});
    }

    /// Picks an entry at random, in proportion to the weights. Returns nullopt if the list is empty. The same
    /// `randomNumber` (0 to 1) always picks the same entry.
    std::optional<Content> getRandomDrop(double randomNumber = randomDouble()) const
    {
        for (const WeightedItem& item : weights_)
            if (item.adjustedWeight >= randomNumber * totalWeight_)
                return item.content;
        sosTrace("Wrong random number was generated", SOSLog::ERROR);
        return {};
    }

    const std::vector<WeightedItem>& weights() const { return weights_; }
    double totalWeight() const { return totalWeight_; }

private:
    std::vector<WeightedItem> weights_;
    double totalWeight_ = 0;
};
