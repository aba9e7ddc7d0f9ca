// A stake, which players see as a boost: it multiplies the price of their cards and what they win with them.
#pragma once
#include "runtime/core/Object.h"

class StakeData : public Object {
public:
    /// The plain price, for a game without stakes.
    StakeData() = default;
    explicit StakeData(const protocol::StakeDataMessage& record);

    /// The factor for the points of a round with so many cards.
    double getPointsBonusForCardNum(std::uint32_t cards) const;

    std::int32_t multiplier = 1;
    std::string label;
    std::string graphicsPrefix; // of the textures stakes/PREFIX_left, _center, _right and _badge
    std::vector<double> pointsBonus = {1, 1, 1, 1}; // for 1, 2, 3 and 4 cards
    std::int32_t scorePowerupsDropped = 0; // onto the cards when a round begins
};
