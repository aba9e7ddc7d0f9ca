// The store adapter of the Google Play edition.
#pragma once
#include "game/store/AndroidStore.h"
#include "runtime/core/shared.h"

class GooglePlayStore : public AndroidStore {
public:
    static GooglePlayStore* instance() { return shared<GooglePlayStore>(); }

protected:
    void addProof(StoreEvent::Payment& payment, const Purchase& purchase) const override;
};
