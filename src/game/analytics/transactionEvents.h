// Events for the third-party analytics (DDNA in names) that report purchases: the price paid and the products received.
#pragma once
#include "game/analytics/DDNAEvent.h"
#include "game/models/economy/CommodityItem.h"

class CustomizerItemBase;
class IStoreItem;

/// Reports buying a scratch card. There are two kinds, named 20X and 50X: `cardType` is "normal" for a 20X card and
/// "high_rate" for a 50X card. The price of a free card is 0.
DDNAEvent DDNAScratchCardTransactionEvent(std::string_view cardType, std::uint32_t price);
/// Reports buying cards for a round.
DDNAEvent DDNACardBuyTransactonEvent(std::uint32_t price, int cards, const std::string& roundID);
/// Reports buying a chest with dust.
DDNAEvent DDNADustConversionTransaction(std::uint32_t dustCostChestConversion, std::int32_t chestType);
/// Reports buying the missing item of a customizer (skin) set for cash.
DDNAEvent DDNACustomizerSetTransactionEvent(
    std::uint32_t price, const CustomizerItemBase& customizerItemBase);

/// Reports a store purchase. For a power-up pack, `powerupsGained` are the power-ups received.
DDNAEvent DDNAStoreItemTransactionEvent(
    const IStoreItem& storeItem, const PowerupCounts& powerupsGained = {});

/// Reports a step of a real-money purchase. Consuming an item tells the platform's store that it was delivered and can
/// be bought again.
struct DDNAStoreTransactionStateEvent : DDNAEvent {
    static constexpr const char* INITIALIZED = "initialized";
    static constexpr const char* PLATFORM_PURCHASE_COMPLETED = "platformPurchaseCompleted";
    static constexpr const char* PLATFORM_PURCHASE_FAILED = "platformPurchaseFailed";
    /// An earlier run left a purchase unfinished, and the store's catalogue no longer has its item.
    static constexpr const char* COULD_NOT_FIND_ITEM = "couldNotFindItem";
    /// A purchase was successful, and the catalogue has its item.
    static constexpr const char* FOUND_PURCHASED_ITEM = "foundPurchasedItem";
    /// A purchase was successful, but the catalogue no longer has its item.
    static constexpr const char* FAILED_TO_FIND_ITEM = "failedToFindItemForSuccessfulPurchase";
    static constexpr const char* PURCHASE_DATA_SENT_TO_SERVER = "purchaseDataSentToServer";
    static constexpr const char* PURCHASE_SUCCEDED_ON_SERVER = "purchaseSuccededOnServer";
    static constexpr const char* PURCHASE_FAILED_ON_SERVER = "purchaseFailedOnServer";
    static constexpr const char* ITEM_CONSUME_REQUESTED = "itemConsumeRequested";
    static constexpr const char* ITEM_CONSUMED = "itemConsumed";
    static constexpr const char* AMAZON_REQUEST_ID_RECEIVED = "amazonRequestIdReceived";

    /// `state` is one of the constants above, and `additionalData` is usually the product id.
    DDNAStoreTransactionStateEvent(const std::string& state, const std::string& additionalData);
};
