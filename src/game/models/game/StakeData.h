// A stake, shown to players as a boost. It multiplies the price of the cards and their winnings.
#pragma once
#include "runtime/core/Object.h"

class StakeData : public Object {
public:
    /// Creates the base stake, used when the server defines none.
    StakeData() = default;
    explicit StakeData(const protocol::StakeDataMessage& record);

    /// Returns the factor by which the tournament points of a round with this many cards are multiplied.
    double getPointsBonusForCardNum(std::uint32_t cards) const;

    std::int32_t multiplier = 1;
    std::string label; // the stake as shown to players, such as "x2"
    std::string graphicsPrefix; // selects the textures stakes/PREFIX_left, _center, _right and _badge
    std::vector<double> pointsBonus = {1, 1, 1, 1}; // the factors for 1, 2, 3 and 4 cards
    /// How many power-ups for extra tournament points are dropped on each card when a round starts.
    std::int32_t scorePowerupsDropped = 0;
};
