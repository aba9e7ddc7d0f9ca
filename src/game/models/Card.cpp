#include "game/models/Card.h"

namespace {

using Balls = std::bitset<76>;

Balls ballsIn(std::span<const std::uint32_t> numbers)
{
    Balls balls;
    for (const std::uint32_t number : numbers)
        if (number < balls.size())
            balls.set(number);
    return balls;
}

}

CardGrid::Places Card::coveredPlaces(std::span<const std::uint32_t> called, bool checkDaubs) const
{
    Balls covered = ballsIn(called);
    if (checkDaubs)
        covered &= ballsIn(daubedNumbers);
    covered |= ballsIn(magicDaubs);

    CardGrid::Places places;
    places.set(CardGrid::FREE);
    for (std::size_t i = 0; i < numbers.size(); ++i)
        places[std::size_t(CardGrid::placeOf(int(i)))] = numbers[i] < covered.size() && covered[numbers[i]];
    return places;
}
