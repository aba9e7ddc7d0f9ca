#include "game/models/economy/CommodityType.h"

#include "game/logging/sosTrace.h"

std::string commodityTypeName(CommodityType type)
{
    switch (type) {
    case CommodityType::CASH:
        return "cash";
    case CommodityType::POWERUP:
        return "powerup";
    case CommodityType::SCORE:
        return "eventScore";
    case CommodityType::DAUB_ALERT:
        return "daubAlert";
    case CommodityType::CUSTOMIZER_SET:
        return "customizer_set";
    case CommodityType::DUST:
        return "dust";
    case CommodityType::CHEST:
        return "chest";
    case CommodityType::COLLECTION:
        return "collection";
    case CommodityType::CUSTOMIZER:
        return "customizer";
    case CommodityType::POWERUP_CARD:
        return "powerup_card";
    case CommodityType::SLOT_FREE_SPINS:
        return "slot_free_spins";
    case CommodityType::QUASIRANDOM_VOICEOVER:
        return "quasirandom_voiceover";
    case CommodityType::UNKNOWN:
        return "unknown";
    }
}

CommodityType parseCommodityType(std::string_view name)
{
    for (int type = 0; type < int(CommodityType::UNKNOWN); ++type)
        if (name == commodityTypeName(CommodityType(type)))
            return CommodityType(type);
    if (!name.empty())
        sosTrace("Unknown commodity type " + std::string(name), SOSLog::WARNING);
    return CommodityType::UNKNOWN;
}

CommodityType getTypeByCommodityItemMessageType(int type)
{
    switch (type) {
    case protocol::CASH:
        return CommodityType::CASH;
    case protocol::SCORE:
        return CommodityType::SCORE;
    case protocol::POWERUP:
        return CommodityType::POWERUP;
    case protocol::DUST:
        return CommodityType::DUST;
    default:
        sosTrace("CommodityItemMessage type " + std::to_string(type) + " is not implemented in client",
            SOSLog::ERROR);
        return CommodityType::CASH;
    }
}
