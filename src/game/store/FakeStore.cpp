#include "game/store/FakeStore.h"

#include "game/Game.h"
#include "game/logging/sosTrace.h"
#include "game/store/StoreEvent.h"
#include "game/store/items/StoreItemBase.h"
#include "runtime/core/random.h"
#include "runtime/storage/digest.h"

namespace {

std::string nameOf(const StoreItemBase* item)
{
    return item ? item->itemId() : "null";
}

}

void FakeStore::purchaseItem(StoreItemBase* item)
{
    sosTrace("FakeStore::requestItem " + nameOf(item), SOSLog::DEBUG);
    StoreEvent::Payment payment;
    payment.item = item;
    payment.facebookPaymentId = "FAKE." + md5(secretBytes(16));
    Game::dispatchEvent(StoreEvent::PURCHASE_COMPLETED, payment);
}

void FakeStore::consumeItem(StoreItemBase* item)
{
    sosTrace("FakeStore::consumeItem " + nameOf(item), SOSLog::DEBUG);
}
