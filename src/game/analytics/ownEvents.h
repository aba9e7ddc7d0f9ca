// What the makers of the game hear of the player's possessions.
#pragma once
#include "game/analytics/AnalyticsEvent.h"

class Player;

AnalyticsEvent PlayerStateEvent(const Player& player);
/// Without the store of the platform: "scratchCard", 1, "cash", 25.
AnalyticsEvent BuyInGameItemEvent(
    std::string_view itemType, double itemQuantity, std::string_view priceType, double price);
AnalyticsEvent ScratchCardResultEvent(std::int32_t winnings, std::int32_t multiplier);

/// He has got something or, with a negative quantity, given it away.
struct CommodityAddedEvent : AnalyticsEvent {
    /// The type can name a kind, and the source say more: "powerup:daub", "chestOpened:GOLD".
    CommodityAddedEvent(std::string_view type, std::int32_t quantity, std::string_view source);

    std::string commodityType, subType;
    std::string powerupType; // empty for all but power-ups
    std::int32_t commodityQuantity;
    std::string source, additionalSourceData;
};
