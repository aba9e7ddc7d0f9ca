// The price and the weighted outcomes of one kind of scratch card.
#pragma once
#include "game/models/scratchCard/ScratchItem.h"

class ScratchResultChanceTable {
public:
    /// Loads the table from the server's record. If `record` is null, the table is named "none", has the price 0, and
    /// pays 0 to 5 cash with equal probability.
    ScratchResultChanceTable& parse(const protocol::ScratchLotteryDataMessage* record);

    const std::string& name() const { return name_; }
    /// The price of a card, in cash.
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
