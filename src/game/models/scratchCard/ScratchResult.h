// A bought scratch card: its outcome and the 3 x 3 grid that shows it.
#pragma once
#include "game/models/economy/CommodityItem.h"
#include "game/models/scratchCard/ScratchCell.h"

class ScratchResult : public Object {
public:
    static constexpr std::size_t CELL_COUNT = 9;

    explicit ScratchResult(std::string cardType) : cardType_(std::move(cardType)) { }

    /// Fills the grid for the outcome `primeItem`. If it wins, its amount appears three times. The remaining
    /// cells get other amounts from `allItems`, each at most twice. Throws std::runtime_error if there are
    /// too few different amounts. Returns this object.
    ScratchResult* generateFromItem(const ScratchItem& primeItem, const std::vector<ScratchItem>& allItems);

    const std::string& cardType() const { return cardType_; }
    /// The card's outcome.
    const ScratchItem& primeItem() const { return primeItem_; }
    const std::array<ScratchCell, CELL_COUNT>& results() const { return results_; }
    /// The cash won; its quantity is 0 for a losing card. Null before generateFromItem() is called.
    CommodityItem* reward() const { return reward_; }
    bool isWin() const { return primeItem_.winningQuantity > 0; }
    std::string toString() const;

private:
    std::string cardType_;
    ScratchItem primeItem_;
    std::array<ScratchCell, CELL_COUNT> results_;
    Ref<CommodityItem> reward_;
};
