// In-house analytics events about the player's balances and items. Creating one doesn't send it;
// AnalyticsManager::sendEvent() does.
#pragma once
#include "game/analytics/AnalyticsEvent.h"
#include "game/models/economy/CommodityType.h"

class Player;

/// How much cash and how many power-ups the player has.
AnalyticsEvent PlayerStateEvent(const Player& player);
/// A purchase with in-game currency. Example arguments: "scratchCard", 1, "cash", 25.
AnalyticsEvent BuyInGameItemEvent(
    std::string_view itemType, double itemQuantity, std::string_view priceType, double price);
/// The outcome of a scratch card, which pays `winnings` times `multiplier`.
AnalyticsEvent ScratchCardResultEvent(std::int32_t winnings, std::int32_t multiplier);

/// The player gained a commodity or, with a negative quantity, spent it.
struct CommodityAddedEvent : AnalyticsEvent {
    /// The source can have a detail after a colon: "chestOpened:GOLD".
    CommodityAddedEvent(
        CommodityType type, std::int32_t quantity, std::string_view source, std::string subType = "");

    std::string commodityType, subType;
    std::string powerupType; // the same as `subType` for power-ups, empty for other commodities
    std::int32_t commodityQuantity;
    std::string source, additionalSourceData; // the source before and after the colon
};
