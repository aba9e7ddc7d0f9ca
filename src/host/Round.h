// The bingo cards of a round, and the rule that decides whether a card has won. Room runs the rounds.
#pragma once
#include "host/Dice.h"

namespace host {

constexpr int SIDE = 5;
constexpr int FREE_CELL = 12;

struct Card {
    std::uint32_t id = 0;
    std::array<std::uint32_t, SIDE * SIDE> numbers{}; // row by row; 0 in the free cell
    bool settled = false; // the card has won or had a false claim, so it cannot win any more
    std::uint32_t place = 0; // 1 for the first bingo of the round, 2 for the second, ...; 0 without a bingo
};

Card dealCard(std::uint32_t id, Dice& dice);
/// Converts between a Card and a CardMessage, which lists 24 numbers, row by row, without the free cell.
Card cardFrom(const protocol::CardMessage& message);
protocol::CardMessage toMessage(const Card& card);

/// The daubed (marked) numbers that a player reports with a bingo claim.
struct Daubs {
    std::vector<std::uint32_t> numbers;
    std::vector<std::uint32_t> magic; // covered by power-ups, called or not
    std::uint32_t instant = 0; // a number that wins on its own once it is called; 0 for none
};

/// Returns true if a row, a column, a diagonal or the four corners are covered, or if `daubs.instant` is on the card
/// and has been called. `called` has the numbers called so far. A number in `daubs.numbers` counts only if it is among
/// them.
bool wins(const Card& card, const Daubs& daubs, std::span<const std::uint32_t> called);

}
