// A number of free scratch cards or free slot machine spins, won with a cell of a bingo card. ScratchCardModel and
// SlotsModel, which keep them for the player, call them bonus scratches and bonus spins. The stake of a free spin is
// the price in cash that such a spin normally has.
#pragma once

struct Minigame {
    std::int32_t type = protocol::SPIN_5; // SCRATCH_LOW, SCRATCH_HIGH or SPIN_5 to SPIN_50
    std::int32_t quantity = 1;

    /// Parses an entry such as "spin25:3": three free spins at a stake of 25.
    static Minigame minigameFromWeightTable(const std::string& entry);
    /// Adds the prize to the player's bonus scratch cards or bonus spins.
    static void routeMinigameDrop(const Minigame& drop);

    /// Returns the display name, such as "Free spin".
    static std::string getDropString(std::int32_t type);
    std::string getDropString() const { return getDropString(type); }
    /// Returns the stake of a free spin. Has no meaning for scratch cards.
    std::int32_t getBet() const;
    std::string toString() const;
};
