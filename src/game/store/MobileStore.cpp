#include "game/store/MobileStore.h"

#include "game/Game.h"
#include "game/net/ConnectionManager.h"
#include "game/store/PurchaseJournal.h"
#include "game/store/billing.h"
#include "game/store/transactionState.h"

namespace {

PurchaseJournal* journal()
{
    return ConnectionManager::instance()->purchaseJournal();
}

}

void MobileStore::init()
{
    for (const Purchase& purchase : billing()->purchases()) {
        if (reported_.contains(purchase.token))
            continue;
        if (const Ref<StoreItemBase> item = journal()->findItem(purchase.itemId))
            report(item, purchase);
        else
            sendTransactionState(TransactionState::COULD_NOT_FIND_ITEM, purchase.itemId);
    }
    consumeItem(nullptr); // the previous run may have ended between the server's verdict and this call
}

void MobileStore::purchaseItem(StoreItemBase* item)
{
    sendTransactionState(TransactionState::INITIALIZED, item->itemId());
    billing()->buy(item->itemId(), billingDescription(*item),
        {this, [this, item = Ref(item)](const std::optional<Purchase>& purchase) {
        if (!purchase) {
            sendTransactionState(TransactionState::PLATFORM_PURCHASE_FAILED, "cancelled");
            return Game::dispatchEvent(StoreEvent::PURCHASE_FAILED, item->itemId());
        }
        sendTransactionState(TransactionState::PLATFORM_PURCHASE_COMPLETED, item->itemId());
        report(item, *purchase);
    }});
}

void MobileStore::report(StoreItemBase* item, const Purchase& purchase)
{
    StoreEvent::Payment payment;
    payment.item = item;
    addProof(payment, purchase);
    reported_[purchase.token] = payment;
    Game::dispatchEvent(StoreEvent::PURCHASE_COMPLETED, payment);
}

void MobileStore::consumeItem(StoreItemBase*)
{
    for (const auto& [token, payment] : std::map(reported_)) {
        if (journal()->awaitsVerdict(payment))
            continue;
        sendTransactionState(TransactionState::ITEM_CONSUME_REQUESTED, payment.item->itemId());
        billing()->consume(token);
        reported_.erase(token);
        sendTransactionState(TransactionState::ITEM_CONSUMED, payment.item->itemId());
    }
}
