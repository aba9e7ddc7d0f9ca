/*
 * Loads the weighted outcomes of a card, checks that they can fill a grid, and draws one at
 * random. add() keeps the sum of the weights in step with the rows; isPlayable() tests that sum
 * and getRandomResult() scales its random number by it.
 */
#include "game/models/scratchCard/ScratchResultChanceTable.h"

#include "game/logging/sosTrace.h"
#include "runtime/core/random.h"

#include <set>

ScratchResultChanceTable& ScratchResultChanceTable::parse(const protocol::ScratchLotteryDataMessage* record)
{
    *this = {};
    if (!record) {
        sosTrace("No data for scratch card!", SOSLog::FATAL);
        name_ = "none";
        // Five amounts other than 0 are just enough for isPlayable(), since the row for 0 makes a
        // losing card possible.
        for (std::int32_t amount = 0; amount <= 5; ++amount)
            add({amount, amount > 0 ? 1 : 0, 1});
        return *this;
    }
    name_ = record->name();
    price_ = std::int32_t(record->price());
    for (const protocol::ScratchWeightMessage& row : record->weights())
        add({std::int32_t(row.prize_quantity()), std::int32_t(row.multiplier()), row.weight()});
    return *this;
}

void ScratchResultChanceTable::add(const ScratchItem& item)
{
    weightedItems_.push_back(item);
    totalWeight_ += item.weight;
}

bool ScratchResultChanceTable::isPlayable() const
{
    std::set<std::int32_t> amounts;
    bool canLose = false;
    for (const ScratchItem& item : weightedItems_) {
        // Zero doesn't count, because it is never dealt as a filler.
        if (item.winningQuantity != 0)
            amounts.insert(item.winningQuantity);
        canLose = canLose || (item.winningQuantity <= 0 && item.weight > 0);
    }
    // An amount that does not win appears at most twice. So the nine cells of a losing card need five different
    // amounts. A winning card needs its own and three others.
    return price_ >= 0 && std::isfinite(totalWeight_) && totalWeight_ > 0
        && amounts.size() >= (canLose ? 5u : 4u);
}

const ScratchItem& ScratchResultChanceTable::getRandomResult() const
{
    // With six rows of weight 1 and a random number of 0.5, `rest` starts at 3 and drops to 0
    // after three rows, so the fourth is drawn.
    double rest = randomDouble() * totalWeight_;
    for (const ScratchItem& item : weightedItems_) {
        // The comparison is strict, so that a row of weight 0 is not drawn when `rest` is 0.
        if (rest < item.weight)
            return item;
        rest -= item.weight;
    }
    throw std::runtime_error("Invalid calculation, shouldn't happen");
}
