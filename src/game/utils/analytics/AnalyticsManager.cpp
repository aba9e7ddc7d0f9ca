#include "game/utils/analytics/AnalyticsManager.h"

#include "game/sosTrace.h"

void AnalyticsManager::sendCommodityAddedEvent(
    const std::string& commodityType, std::int32_t quantity, const std::string& source)
{
    if (source.empty())
        sosTrace("No CAE source", SOSLog::WARNING);
    sosTrace("commodityAddedEvent", commodityType, quantity, source, SOSLog::INFO);
}

void AnalyticsManager::sendLevelUpEvent(std::int32_t level)
{
    sosTrace("levelUp", level, SOSLog::INFO);
}
