// A round of bingo: the cards, what has been called, and who has won.
#pragma once
#include "host/Dice.h"

namespace host {

constexpr int SIDE = 5;
constexpr int FREE_CELL = 12;

struct Card {
    std::uint32_t id = 0;
    std::array<std::uint32_t, SIDE * SIDE> numbers{}; // row by row; 0 in the free cell
    bool settled = false; // has won, or was claimed wrongly
    std::uint32_t place = 0; // of its bingo
};

Card dealCard(std::uint32_t id, Dice& dice);
/// The 24 numbers of a message stand row by row, without the free cell.
Card cardFrom(const protocol::CardMessage& message);
protocol::CardMessage toMessage(const Card& card);

/// What a claim says the player has done to the card.
struct Daubs {
    std::vector<std::uint32_t> numbers;
    std::vector<std::uint32_t> magic; // covered by power-ups, called or not
    std::uint32_t instant = 0; // a called number that wins by itself; 0 for none
};

/// Whether a row, a column, a diagonal or the four corners are covered.
bool wins(const Card& card, const Daubs& daubs, std::span<const std::uint32_t> called);

}
