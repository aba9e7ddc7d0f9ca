#include "game/models/Card.h"

namespace {

using Numbers = std::bitset<CardGrid::LAST_BALL + 1>;

Numbers toSet(std::span<const std::uint32_t> numbers)
{
    Numbers result;
    for (const std::uint32_t number : numbers)
        if (number < result.size())
            result.set(number);
    return result;
}

}

CardGrid::Cells Card::coveredCells(std::span<const std::uint32_t> called, bool checkDaubs) const
{
    Numbers covered = toSet(called);
    if (checkDaubs)
        covered &= toSet(daubedNumbers);
    covered |= toSet(magicDaubs);

    CardGrid::Cells cells;
    cells.set(CardGrid::FREE);
    for (std::size_t i = 0; i < numbers.size(); ++i)
        cells[std::size_t(CardGrid::gridIndexOf(int(i)))] =
            numbers[i] < covered.size() && covered[numbers[i]];
    return cells;
}
