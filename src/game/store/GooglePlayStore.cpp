#include "game/store/GooglePlayStore.h"

#include "runtime/device/Billing.h"

void GooglePlayStore::addProof(StoreEvent::Payment& payment, const Purchase& purchase) const
{
    payment.purchaseToken = purchase.token;
    payment.signature = purchase.signature;
}
