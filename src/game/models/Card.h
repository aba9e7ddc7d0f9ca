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

    /// Returns the cells that count towards a bingo: the free cell, magic daubs and called numbers. With `checkDaubs`,
    /// a called number must also be daubed.
    CardGrid::Cells coveredCells(std::span<const std::uint32_t> called, bool checkDaubs = true) const;

    const std::uint32_t cardId;
    const std::vector<std::uint32_t> numbers; // 24, row by row, without the free centre
    std::vector<std::uint32_t> daubedNumbers;
    std::vector<std::uint32_t> magicDaubs; // numbers daubed by power-ups, called or not
    std::uint32_t instantBingoNumber = 0; // the number whose daub triggered an instant-bingo power-up, or 0
};
