// The store adapter of the standalone edition. Purchases succeed immediately, with a fake proof of purchase
// that the host accepts.
#pragma once
#include "game/store/IStore.h"
#include "runtime/core/shared.h"

class FakeStore : public Object, public IStore {
public:
    static FakeStore* instance() { return shared<FakeStore>(); }

    void purchaseItem(StoreItemBase* item) override;
    void consumeItem(StoreItemBase* item) override;
};
