// The chests won at the slot machine, one view for each type. Tapping a view opens one chest.
#pragma once
#include "runtime/display/View.h"

class ChestPartsView;

/// Chests that the player leaves unopened are shown again next time. The origin is the left end of the pile.
class SlotsChestPile : public View {
public:
    /// The distance between the leftmost and the rightmost chest, in design pixels.
    static constexpr double CHESTS_CONTAINER_WIDTH = 140;

    SlotsChestPile();
    ~SlotsChestPile() override;

    /// Slides in the types that are new and updates the counts. `justWon` adds a puff of smoke.
    void refresh(bool justWon);
    void slideOut();
    /// Whether the player has opened a chest of this pile.
    bool hasOpenedChest() const { return hasOpenedChest_; }

private:
    struct Entry {
        std::int32_t type;
        Ref<ChestPartsView> view;
    };

    static std::vector<std::int32_t> storedTypes();
    void addChest(std::int32_t type);
    void slideIn(std::size_t index, double delay, bool withSmoke);
    /// Moves the first `count` chests to their places in the pile.
    void alignChests(std::size_t count, double delay);
    double restX(std::size_t index) const;
    double offStageX() const;
    void openChest(std::int32_t type);

    std::vector<Entry> chests_; // oldest first
    bool hasOpenedChest_ = false;
};
