#include "game/store/FakeStore.h"

#include "game/logging/sosTrace.h"
#include "game/store/items/StoreItemBase.h"

namespace {

std::string nameOf(const StoreItemBase* item)
{
    return item ? item->itemId() : "null";
}

}

void FakeStore::purchaseItem(StoreItemBase* item)
{
    sosTrace("FakeStore::requestItem " + nameOf(item), SOSLog::DEBUG);
}

void FakeStore::consumeItem(StoreItemBase* item)
{
    sosTrace("FakeStore::consumeItem " + nameOf(item), SOSLog::DEBUG);
}
