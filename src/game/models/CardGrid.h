// The 5x5 grid of a bingo card. A "place" is a cell's row-major index from the top left. The centre cell is free.
#pragma once
#include <bitset>

namespace CardGrid {

constexpr int SIDE = 5;
constexpr int FREE = 12;
constexpr int NUMBERS = 24;

/// One bit per place.
using Places = std::bitset<SIDE * SIDE>;

/// Converts an index into Card::numbers to a place.
constexpr int placeOf(int index)
{
    return index < FREE ? index : index + 1;
}

/// Converts a place other than FREE to an index into Card::numbers.
constexpr int indexAt(int place)
{
    return place < FREE ? place : place - 1;
}

}
