// The store adapter of the standalone edition. It pays at once, with a made-up proof that the local host accepts.
#pragma once
#include "game/store/IStore.h"
#include "runtime/core/shared.h"

class FakeStore : public Object, public IStore {
public:
    static FakeStore* instance() { return shared<FakeStore>(); }

    void purchaseItem(StoreItemBase* item) override;
    void consumeItem(StoreItemBase* item) override;
};
