// The store adapter of the Amazon edition.
#pragma once
#include "game/store/MobileStore.h"
#include "runtime/core/shared.h"

class AmazonStore : public MobileStore {
public:
    static AmazonStore* instance() { return shared<AmazonStore>(); }

protected:
    /// Copies the user id and the receipt id into the payment. The server needs them to verify the purchase.
    void addProof(StoreEvent::Payment& payment, const Purchase& purchase) const override;
};
