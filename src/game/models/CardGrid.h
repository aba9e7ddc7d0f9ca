// The places of a bingo card: 5 rows of 5, counted row by row from the upper left. The one in the middle is free.
#pragma once
#include <bitset>

namespace CardGrid {

constexpr int SIDE = 5;
constexpr int FREE = 12;
constexpr int NUMBERS = 24;

/// One bit for each place.
using Places = std::bitset<SIDE * SIDE>;

/// Where a number of Card::numbers stands.
constexpr int placeOf(int index)
{
    return index < FREE ? index : index + 1;
}

/// The number that stands there; none does on the free place.
constexpr int indexAt(int place)
{
    return place < FREE ? place : place - 1;
}

}
