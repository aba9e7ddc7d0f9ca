#include "game/store/AppleAppStore.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/core/Settings.h"
#include "game/logging/sosTrace.h"
#include "game/models/offers/OfferManager.h"
#include "game/store/StoreData.h"
#include "game/store/billing.h"
#include "game/store/transactionState.h"

namespace {

void logPurchase(const Purchase& purchase)
{
    sosTrace("purchase " + purchase.itemId + ", order " + proofDigest(purchase.orderId) + ", token "
        + proofDigest(purchase.token));
}

std::string booleanText(bool value)
{
    return value ? "true" : "false";
}

}

void AppleAppStore::init()
{
    if (!std::exchange(initialized_, true))
        registerProducts();
    MobileStore::init();
}

void AppleAppStore::registerProducts()
{
    std::vector<std::string> productIds;
    for (const auto& item : gameManager()->storeData()->allPremiumItems())
        productIds.push_back(item->itemId());
    for (const auto& item : gameManager()->offerManager()->allOfferStoreItems())
        productIds.push_back(item->itemId());
    std::erase(productIds, "");
    billing()->init(std::move(productIds), {this, &AppleAppStore::onInitResult});
}

void AppleAppStore::onInitResult(bool succeeded, const std::string& message)
{
    sosTrace("init was successful: " + booleanText(succeeded));
    sosTrace("init msg = " + message);
    if (!succeeded)
        return sosTrace("Init failed with status 0");
    for (const std::string& id : billing()->products())
        if (const StoreItemBase* item = gameManager()->storeData()->findItemByItemId(id))
            sosTrace("product " + item->itemId() + " for " + item->priceText());
    for (const Purchase& purchase : billing()->purchases())
        logPurchase(purchase);
}

void AppleAppStore::purchaseItem(StoreItemBase* item)
{
    lastReceipt_ = {};
    sendTransactionState(TransactionState::INITIALIZED, item->itemId());
    billing()->buy(item->itemId(), billingDescription(*item),
        {this, [this, item = Ref(item)](const std::optional<Purchase>& purchase) {
        onPurchaseResult(item, purchase);
    }});
}

void AppleAppStore::onPurchaseResult(StoreItemBase* requested, const std::optional<Purchase>& purchase)
{
    sosTrace("purchase was successful? " + booleanText(purchase.has_value()));
    if (!purchase)
        return Game::dispatchEvent(StoreEvent::PURCHASE_FAILED, requested->itemId());
    logPurchase(*purchase);
    sendTransactionState(TransactionState::PLATFORM_PURCHASE_COMPLETED, purchase->itemId);

    if (gameManager()->storeData()->findItemByItemId(purchase->itemId)) {
        sosTrace("item : " + purchase->itemId, SOSLog::DEBUG);
        lastReceipt_ = Value::object({{"itemId", purchase->itemId}, {"receipt", purchase->token},
            {"transactionId", purchase->orderId}});
        sendTransactionState(TransactionState::FOUND_PURCHASED_ITEM, purchase->itemId);
    } else {
        // A reload removed the item from the catalogue during the payment. The player gets it all the same.
        sendTransactionState(TransactionState::FAILED_TO_FIND_ITEM, purchase->itemId);
    }
    report(requested, *purchase);
}

void AppleAppStore::addProof(StoreEvent::Payment& payment, const Purchase& purchase) const
{
    payment.receipt = purchase.token;
}

std::string AppleAppStore::appStoreLink() const
{
    return Settings::instance()->appURL();
}
