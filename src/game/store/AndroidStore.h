// The purchase flow that both Android stores share; they differ in the proof they give.
#pragma once
#include "game/store/IStore.h"
#include "game/store/StoreEvent.h"

struct Purchase;

/// The platform keeps a purchase until it is consumed, which happens after the server's verdict.
class AndroidStore : public Object, public IStore {
public:
    /// Reports the purchases that earlier runs left unconsumed.
    void init() override;
    void purchaseItem(StoreItemBase* item) override;
    /// Consumes every purchase that has its verdict, so that it also works for an item the catalogue lacks.
    void consumeItem(StoreItemBase* item) override;

protected:
    virtual void addProof(StoreEvent::Payment& payment, const Purchase& purchase) const = 0;

private:
    void report(StoreItemBase* item, const Purchase& purchase);

    std::map<std::string, StoreEvent::Payment> reported_; // by token, until consumed
};
