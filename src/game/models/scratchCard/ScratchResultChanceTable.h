// The price and the weighted outcomes of one kind of scratch card.
#pragma once
#include "game/models/scratchCard/ScratchItem.h"

class ScratchResultChanceTable {
public:
    /// A null record gives a default distribution named "none".
    ScratchResultChanceTable& parse(const protocol::ScratchLotteryDataMessage* record);

    const std::string& name() const { return name_; }
    std::int32_t price() const { return price_; }
    const std::vector<ScratchItem>& weightedItems() const { return weightedItems_; }

    /// Whether an outcome can be drawn, and the table has enough different amounts to fill the nine cells of any card.
    bool isPlayable() const;
    /// Throws std::runtime_error if no outcome has any weight.
    const ScratchItem& getRandomResult() const;

private:
    void add(const ScratchItem& item);

    std::string name_;
    std::int32_t price_ = 0;
    std::vector<ScratchItem> weightedItems_;
    double totalWeight_ = 0;
};
