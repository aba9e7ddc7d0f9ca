// A chest for winning one of the rounds that teach the game.
#pragma once
#include "game/models/chests/ChestData.h"

struct TutorialChest {
    /// By the rounds that the player has had; the first one's before that and later.
    static const TutorialChest& after(std::uint32_t gamesCount);

    std::int32_t type; // a protocol::ChestType
    std::int32_t seed; // the round
    std::int32_t openTimestamp;
    ChestData::Contents contents;
};
