// A bingo card that the player has bought for the round.
#pragma once
#include "game/models/CardGrid.h"
#include "runtime/core/Object.h"

class Card : public Object {
public:
    Card(std::uint32_t cardId, std::vector<std::uint32_t> numbers)
        : cardId(cardId), numbers(std::move(numbers))
    {
    }

    explicit Card(const protocol::CardMessage& message)
        : Card(message.card_id(), {message.numbers().begin(), message.numbers().end()})
    {
    }

    /// What counts for a bingo: the free place, magic daubs, and what has been called, as long as the player has
    /// daubed it.
    CardGrid::Places coveredPlaces(std::span<const std::uint32_t> called, bool checkDaubs = true) const;

    const std::uint32_t cardId;
    const std::vector<std::uint32_t> numbers; // 24, row by row, without the free centre
    std::vector<std::uint32_t> daubedNumbers;
    std::vector<std::uint32_t> magicDaubs; // covered by power-ups, called or not
    std::uint32_t instantBingoNumber = 0; // of the cell that won at once; 0 for none
};
