// The 5x5 grid of a bingo card. Cells are counted row by row from the top left.
#pragma once
#include <bitset>

namespace CardGrid {

constexpr int SIDE = 5;
/// The grid index of the free cell in the centre. It has no number.
constexpr int FREE = 12;
constexpr int NUMBERS = 24;

/// The balls are numbered from 1.
constexpr int LAST_BALL = 75;
/// The cards that a player can have in a round.
constexpr int MAX_CARDS = 4;

/// A set of cells, by grid index.
using Cells = std::bitset<SIDE * SIDE>;

/// Converts an index into Card::numbers to a grid index.
constexpr int gridIndexOf(int numberIndex)
{
    return numberIndex < FREE ? numberIndex : numberIndex + 1;
}

/// Converts the grid index of a numbered cell to its index in Card::numbers.
constexpr int numberIndexOf(int gridIndex)
{
    return gridIndex < FREE ? gridIndex : gridIndex - 1;
}

}
