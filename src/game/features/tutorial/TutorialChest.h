// A chest that a new player gets for winning a tutorial round. Its contents are fixed in the code.
#pragma once
#include "game/models/chests/ChestData.h"

struct TutorialChest {
    /// Returns the chest for the number of rounds played, or the first round's chest if that is out of range.
    static const TutorialChest& after(std::uint32_t gamesCount);

    std::int32_t type; // a protocol::ChestType
    std::int32_t seed; // the round number, which tells the tutorial's chests apart
    std::int32_t openTimestamp; // 1 if the chest can be opened at once, 0 if the player must unlock it first
    ChestData::Contents contents;
};
