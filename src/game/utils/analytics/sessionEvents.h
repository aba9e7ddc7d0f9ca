// How sessions begin and end, and what the player buys in them.
#pragma once
#include "game/models/universal/CommodityItem.h"
#include "game/utils/analytics/DDNAEvent.h"

class IStoreItem;

struct DDNANewPlayerEvent : DDNAEvent {
    DDNANewPlayerEvent();
};

struct DDNAStartGameEvent : DDNAEvent {
    DDNAStartGameEvent();
};

struct DDNAClientDeviceEvent : DDNAEvent {
    DDNAClientDeviceEvent();
};

struct DDNANotificationServicesEvent : DDNAEvent {
    explicit DDNANotificationServicesEvent(const std::string& pushToken);
};

struct DDNAReconnectShownEvent : DDNAEvent {
    // Who has noticed that the session is over
    static constexpr const char* NO_CONNECTION = "NO_CONNECTION";
    static constexpr const char* NO_RESOURCES = "NO_RESOURCES";
    static constexpr const char* WATCHDOG = "WATCHDOG";
    static constexpr const char* OTHER = "OTHER";

    explicit DDNAReconnectShownEvent(
        const std::string& callSource, const std::string& additionalStringData = "");
};

/// A second has passed while the game loads; the first is 1.
struct DDNALoadingTimingEvent : DDNAEvent {
    explicit DDNALoadingTimingEvent(int second);
};

/// Cards for a round have been bought.
struct DDNACardBuyTransactonEvent : DDNAEvent {
    DDNACardBuyTransactonEvent(std::uint32_t price, int cards, const std::string& roundID);
};

/// A step on the way of a payment with real money.
struct DDNAStoreTransactionStateEvent : DDNAEvent {
    static constexpr const char* PURCHASE_DATA_SENT_TO_SERVER = "purchaseDataSentToServer";
    static constexpr const char* PURCHASE_SUCCEDED_ON_SERVER = "purchaseSuccededOnServer";
    static constexpr const char* PURCHASE_FAILED_ON_SERVER = "purchaseFailedOnServer";
    static constexpr const char* FAILED_TO_FIND_ITEM = "failedToFindItemForSuccessfulPurchase";

    DDNAStoreTransactionStateEvent(const std::string& state, const std::string& additionalData);
};

/// Something has been bought in the store.
struct DDNAStoreItemTransactionEvent : DDNAEvent {
    explicit DDNAStoreItemTransactionEvent(const IStoreItem& item, const PowerupCounts& powerupsGained = {});
};
