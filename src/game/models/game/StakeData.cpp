#include "game/models/game/StakeData.h"

#include "game/logging/sosTrace.h"

StakeData::StakeData(const protocol::StakeDataMessage& record)
    : multiplier(record.multiplier())
    , label(record.label())
    , graphicsPrefix(record.graphicsprefix())
    , pointsBonus()
    , scorePowerupsDropped(record.scorepowerupsdropped())
{
    for (const std::string& factor : split(record.pointsbonus(), ','))
        pointsBonus.push_back(leadingNumber(factor));
}

double StakeData::getPointsBonusForCardNum(std::uint32_t cards) const
{
    if (cards >= 1 && cards <= pointsBonus.size() && !std::isnan(pointsBonus[cards - 1]))
        return pointsBonus[cards - 1];
    sosTrace("Can't find score multiplier for " + std::to_string(cards) + " cards", SOSLog::ERROR);
    return 1;
}
