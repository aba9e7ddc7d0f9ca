// The store adapter of the iOS edition.
#pragma once
#include "game/store/IStore.h"
#include "runtime/core/shared.h"

struct Purchase;

class AppleAppStore : public Object, public IStore {
public:
    static AppleAppStore* instance() { return shared<AppleAppStore>(); }

    /// Registers the products with the billing service, once per process.
    void init() override;
    void purchaseItem(StoreItemBase* item) override;
    void consumeItem(StoreItemBase*) override { }

    /// Has the fields "itemId", "receipt" and "transactionId".
    Value lastPurchaseReceiptObject() const override { return lastReceipt_; }
    std::string appStoreLink() const override;

private:
    void onInitResult(bool succeeded, const std::string& message);
    void onPurchaseResult(StoreItemBase* requested, const std::optional<Purchase>& purchase);

    bool initialized_ = false;
    Value lastReceipt_;
};
