#include "game/store/AmazonStore.h"

#include "runtime/device/Billing.h"

void AmazonStore::addProof(StoreEvent::Payment& payment, const Purchase& purchase) const
{
    payment.userId = purchase.userId;
    payment.receiptId = purchase.token;
}
