#include "game/models/economy/CommodityType.h"

#include "game/logging/sosTrace.h"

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
