// The purchase flow of the mobile editions, which pay through the device's billing service. Their stores differ mainly
// in the proof of purchase.
#pragma once
#include "game/store/IStore.h"
#include "game/store/StoreEvent.h"

struct Purchase;

/// The platform keeps a purchase until it is consumed, which happens once the server has confirmed or refused
/// it.
class MobileStore : public Object, public IStore {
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

    /// Dispatches StoreEvent::PURCHASE_COMPLETED, and remembers the purchase until it can be consumed.
    void report(StoreItemBase* item, const Purchase& purchase);

private:
    std::map<std::string, StoreEvent::Payment> reported_; // by token, until consumed
};
