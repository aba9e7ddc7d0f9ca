#include "game/analytics/inHouseEvents.h"

#include "game/GameManager.h"
#include "game/models/Player.h"
#include "game/models/powerups/PowerupModel.h"

namespace {

/// Returns one part of a colon-separated text such as "chestOpened:GOLD", or "" if it is missing.
std::string part(std::string_view text, std::size_t index)
{
    const std::vector<std::string> parts = split(text, ':');
    return index < parts.size() ? parts[index] : "";
}

Value orNull(const std::string& text)
{
    return text.empty() ? Value(nullptr) : Value(text);
}

}

AnalyticsEvent PlayerStateEvent(const Player& player)
{
    return {"playerStateEvent",
        {{"coins", player.cashCount()}, {"energy", gameManager()->powerupModel()->powerupsTotal()}}};
}

AnalyticsEvent BuyInGameItemEvent(
    std::string_view itemType, double itemQuantity, std::string_view priceType, double price)
{
    return {"buyInGameItem",
        {{"itemType", itemType}, {"itemQuantity", itemQuantity}, {"priceType", priceType}, {"price", price}}};
}

AnalyticsEvent ScratchCardResultEvent(std::int32_t winnings, std::int32_t multiplier)
{
    return {"scratchCardResult", {{"winnings", winnings}, {"multiplier", multiplier}}};
}

CommodityAddedEvent::CommodityAddedEvent(
    CommodityType type, std::int32_t quantity, std::string_view source, std::string subType)
    : AnalyticsEvent("commodityAddedEvent")
    , commodityType(commodityTypeName(type))
    , subType(std::move(subType))
    , powerupType(type == CommodityType::POWERUP ? this->subType : "")
    , commodityQuantity(quantity)
    , source(part(source, 0))
    , additionalSourceData(part(source, 1))
{
    addField("type", commodityType);
    addField("quantity", quantity);
    addField("source", this->source);
    addField("powerupType", orNull(powerupType));
    addField("subType", orNull(this->subType));
    addField("additionalSourceData", orNull(additionalSourceData));
}
