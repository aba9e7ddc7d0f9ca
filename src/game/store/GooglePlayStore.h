// The store adapter of the Google Play edition.
#pragma once
#include "game/store/MobileStore.h"
#include "runtime/core/shared.h"

class GooglePlayStore : public MobileStore {
public:
    static GooglePlayStore* instance() { return shared<GooglePlayStore>(); }

protected:
    /// Copies the purchase token and the signature into the payment. The server needs them to verify the purchase.
    void addProof(StoreEvent::Payment& payment, const Purchase& purchase) const override;
};
