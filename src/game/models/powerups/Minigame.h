// Free scratch cards or free spins, which a cell of a bingo card can hold.
#pragma once

struct Minigame {
    std::int32_t type = protocol::SPIN_5; // a protocol::PowerupType from SCRATCH_LOW on
    std::int32_t quantity = 1;

    /// From an entry such as "spin25:3".
    static Minigame minigameFromWeightTable(const std::string& entry);
    /// Hands it to its game.
    static void routeMinigameDrop(const Minigame& drop);

    /// What players call it: "Free spin"
    static std::string getDropString(std::int32_t type);
    std::string getDropString() const { return getDropString(type); }
    /// The stake of a free spin.
    std::int32_t getBet() const;
    std::string toString() const;
};
