#include "game/models/universal/CommodityType.h"

#include "game/sosTrace.h"

const char* CommodityType::getTypeByCommodityItemMessageType(int type)
{
    switch (type) {
    case protocol::CASH:
        return CASH;
    case protocol::SCORE:
        return SCORE;
    case protocol::POWERUP:
        return POWERUP;
    case protocol::DUST:
        return DUST;
    default:
        sosTrace("CommodityItemMessage type " + std::to_string(type) + " is not implemented in client",
            SOSLog::ERROR);
        return CASH;
    }
}
