// The purchase flow shared by both Android stores, which differ only in their proof of purchase.
#pragma once
#include "game/store/IStore.h"
#include "game/store/StoreEvent.h"

struct Purchase;

/// The platform keeps a purchase until it is consumed, which happens once the server has confirmed or refused
/// it.
class AndroidStore : public Object, public IStore {
public:
    /// Dispatches StoreEvent::PURCHASE_COMPLETED for the purchases that earlier runs left unconsumed.
    void init() override;
    void purchaseItem(StoreItemBase* item) override;
    /// Ignores `item` and consumes every purchase that the server has answered, so that it also works for
    /// items missing from the catalogue.
    void consumeItem(StoreItemBase* item) override;

protected:
    /// Copies the store's proof of purchase into the payment.
    virtual void addProof(StoreEvent::Payment& payment, const Purchase& purchase) const = 0;

private:
    void report(StoreItemBase* item, const Purchase& purchase);

    std::map<std::string, StoreEvent::Payment> reported_; // by token, until consumed
};
