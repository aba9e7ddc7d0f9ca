/*
 * Lays out the nine cells of a card whose outcome is already decided. generateFromItem() records
 * the outcome and its reward, puts a winning amount into three random cells, then lets Fillers
 * deal the rest from the table's other amounts. Cells and fillers draw from the same random
 * numbers, so the order of the draws determines the card.
 */
#include "game/models/scratchCard/ScratchResult.h"

#include "game/logging/sosTrace.h"
#include "game/models/economy/CommodityType.h"
#include "runtime/core/random.h"

namespace {

/// Deals the cells that do not win. The table's other multipliers go to some of them as decoys.
class Fillers {
public:
    Fillers(const ScratchItem& prime, const std::vector<ScratchItem>& allItems)
    {
        for (const ScratchItem& item : allItems) {
            if (item.winningQuantity == 0 || item.winningQuantity == prime.winningQuantity)
                continue;
            // For the prize {50, 3} and the rows {1, 2}, {2, 3}, {50, 7} and {4, 5}, the decoys
            // are 2 and 5: 3 is the prize's own multiplier, and the row for 50 was skipped above.
            if (item.multiplier > 1 && item.multiplier != prime.multiplier
                && !std::ranges::count(decoyMultipliers_, item.multiplier))
                decoyMultipliers_.push_back(item.multiplier);
            // Rows with the same amount form one candidate, so that the limit in next() applies to
            // the amount and not to each row.
            if (std::ranges::none_of(candidates_, [&](const Candidate& known) {
                return known.item.winningQuantity == item.winningQuantity;
            }))
                candidates_.push_back({item});
        }
    }

    ScratchCell next()
    {
        sosTrace("possibleItems.length : " + std::to_string(candidates_.size()), SOSLog::DEBUG);
        std::vector<Candidate*> open;
        // A third cell with the same amount would look like a win.
        for (Candidate& candidate : candidates_)
            if (candidate.placements < 2)
                open.push_back(&candidate);
        if (open.empty())
            throw std::runtime_error("No valid items, check your templates");
        Candidate& chosen = *open[std::size_t(randomIndex(open.size()))];
        sosTrace("randomItem : " + chosen.item.toString());

        ScratchCell cell{chosen.item};
        // Only the first placement of an amount can get a decoy. Each decoy is used once, starting
        // from the back of the list.
        if (++chosen.placements == 1 && !decoyMultipliers_.empty()) {
            cell.attachedMultiplier = decoyMultipliers_.back();
            decoyMultipliers_.pop_back();
        }
        return cell;
    }

private:
    struct Candidate {
        ScratchItem item;
        int placements = 0;
    };

    std::vector<Candidate> candidates_;
    std::vector<std::int32_t> decoyMultipliers_;
};

}

ScratchResult* ScratchResult::generateFromItem(
    const ScratchItem& primeItem, const std::vector<ScratchItem>& allItems)
{
    primeItem_ = primeItem;
    // Multiplied as double, because the product of two int32 values can overflow.
    reward_ = make<CommodityItem>(
        CommodityType::CASH, toInt32(double(primeItem.winningQuantity) * primeItem.multiplier));

    std::vector<std::size_t> freeCells{0, 1, 2, 3, 4, 5, 6, 7, 8};
    const auto takeFreeCell = [&]() -> ScratchCell& {
        const auto taken = freeCells.begin() + randomIndex(freeCells.size());
        ScratchCell& cell = results_[*taken];
        freeCells.erase(taken);
        return cell;
    };
    // The outcome {50, 3} gives one cell with the badge 3 and two plain ones, matching the reward
    // of 150. A losing card skips this step and needs nine fillers.
    if (isWin())
        for (const std::int32_t multiplier : {std::max(primeItem.multiplier, 1), 1, 1})
            takeFreeCell() = {primeItem, multiplier};
    Fillers fillers(primeItem, allItems);
    while (!freeCells.empty()) {
        ScratchCell& cell = takeFreeCell(); // in its own statement, to draw the cell before its filler
        cell = fillers.next();
    }
    return this;
}

std::string ScratchResult::toString() const
{
    std::string text = "[ScratchResult cardType=" + cardType_ + " results=";
    for (const ScratchCell& cell : results_)
        text += cell.toString();
    return text + "]";
}
