/*
 * Builds the analytics events that record what a player paid and what they received. The purchase
 * functions choose a transaction name, turn the price into a currency object with spentCurrency()
 * and the goods into a product list, and join the two in transaction(). Store items go through
 * storePurchase() first, which finds the concrete item type at run time. Nothing is kept between
 * calls.
 */
#include "game/analytics/transactionEvents.h"

#include "game/analytics/DDNARewardsHelper.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/offers/OfferItem.h"
#include "game/models/skinning/CustomizerItemBase.h"
#include "game/store/items/CashStoreItem.h"
#include "game/store/items/ChestStoreItem.h"
#include "game/store/items/PowerupPackStoreItem.h"
#include "runtime/core/numbers.h"

namespace {

using Rewards = DDNARewardsHelper;

/// Returns the price as a product list, which is empty for a free item.
Value spentCurrency(int priceType, double price)
{
    // The price type alone picks the case, not the amount. A CASH price of 0 therefore still gives
    // a virtualCurrencies entry, and only a type outside these three gives the empty object.
    switch (priceType) {
    case protocol::CASH:
    case protocol::DUST:
        return Value::object({{"virtualCurrencies",
            Value::list({Rewards::createVirtualCurrencyEventObject(priceType, toUint32(price))})}});
    case protocol::REAL:
        // Real money stays a double, so 4.99 is passed on with its fraction.
        return Value::object({{"realCurrency", Rewards::createRealCurrencyEventObject(price)}});
    default:
        return Value::object();
    }
}

Value oneItem(std::int64_t amount, std::string_view name, std::string_view type)
{
    return Value::object({{"items", Value::list({Rewards::createItemEventObject(amount, name, type)})}});
}

DDNAEvent transaction(std::string_view name, const Value& spent, const Value& received)
{
    return {"transaction",
        {{"transactionType", "PURCHASE"}, {"transactionName", name}, {"productsSpent", spent},
            {"productsReceived", received}}};
}

std::vector<Ref<CommodityItem>> itemsOf(const OfferStoreItem& item)
{
    // The pack is looked up first, and its contents win over the rewards of an owning offer. With
    // neither, the received products are built from an empty vector.
    if (const OfferItemsPack* pack = OfferItem::packOf(item))
        return pack->items();
    const OfferItem* offer = OfferItem::ownerOf(item);
    return offer ? offer->getCommoditiesRewards() : std::vector<Ref<CommodityItem>>();
}

DDNAEvent storePurchase(const IStoreItem& item, const PowerupCounts& powerupsGained)
{
    // This kind of item is paid for in real money, hence the fixed REAL. The other kinds carry
    // their own price type.
    if (const auto* cash = dynamic_cast<const CashStoreItem*>(&item))
        return transaction("cashStorePurchase", spentCurrency(protocol::REAL, cash->price()),
            Rewards::createRewardProductsList(*cash))
            .addParamsField("transactionOnSale", cash->hasSale());
    // The received products come from the caller's powerupsGained, which the other branches
    // ignore.
    if (const auto* pack = dynamic_cast<const PowerupPackStoreItem*>(&item))
        return transaction("powerupStorePurchase", spentCurrency(pack->priceType(), pack->price()),
            Rewards::createRewardProductsList(powerupsGained))
            .addParamsField("transactionOnSale", pack->hasSale());
    if (const auto* chest = dynamic_cast<const ChestStoreItem*>(&item))
        return transaction("chestStorePurchase", spentCurrency(chest->priceType(), chest->price()),
            Rewards::createRewardProductsList(*chest));
    if (const auto* offer = dynamic_cast<const OfferStoreItem*>(&item))
        return transaction("offerPurchase", spentCurrency(offer->priceType(), offer->price()),
            Rewards::createRewardProductsList(itemsOf(*offer)));
    // An item of another type still yields an event, but without productsSpent and
    // productsReceived.
    return {"transaction", {{"transactionType", "PURCHASE"}, {"transactionName", "unknownPurchase"}}};
}

}

DDNAEvent DDNAScratchCardTransactionEvent(std::string_view cardType, std::uint32_t price)
{
    return transaction(
        "scratchCardBuy", spentCurrency(protocol::CASH, price), oneItem(1, cardType, "scratchCard"));
}

DDNAEvent DDNACardBuyTransactonEvent(std::uint32_t price, int cards, const std::string& roundID)
{
    // The round id doubles as the item name, so buying 4 cards gives one item entry with amount 4,
    // not four entries.
    DDNAEvent event = transaction(
        "bingoCardBuy", spentCurrency(protocol::CASH, price), oneItem(cards, roundID, "bingoCard"));
    return roundID.empty() ? event : event.addParamsField("matchID", roundID);
}

DDNAEvent DDNADustConversionTransaction(std::uint32_t dustCostChestConversion, std::int32_t chestType)
{
    return transaction("dustToChestConversion", spentCurrency(protocol::DUST, dustCostChestConversion),
        oneItem(1, ChestsData::chestTypeToString(chestType), "chest"));
}

DDNAEvent DDNACustomizerSetTransactionEvent(std::uint32_t price, const CustomizerItemBase& customizerItemBase)
{
    return transaction("customizerSetPurchase", spentCurrency(protocol::CASH, price),
        Rewards::createRewardProductsList(&customizerItemBase));
}

DDNAEvent DDNAStoreItemTransactionEvent(const IStoreItem& storeItem, const PowerupCounts& powerupsGained)
{
    // The product id is added after the type is resolved, so an unknownPurchase event carries it
    // too.
    return storePurchase(storeItem, powerupsGained).addParamsField("productID", storeItem.itemId());
}

DDNAStoreTransactionStateEvent::DDNAStoreTransactionStateEvent(
    const std::string& state, const std::string& additionalData)
    : DDNAEvent("storeTransactionState", {{"storeItemTransactionState", state}})
{
    if (!additionalData.empty())
        addParamsField("storeItemTransactionAdditionalData", additionalData);
}
