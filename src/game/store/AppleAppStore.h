// The store adapter of the iOS edition.
#pragma once
#include "game/store/MobileStore.h"
#include "runtime/core/shared.h"

class AppleAppStore : public MobileStore {
public:
    static AppleAppStore* instance() { return shared<AppleAppStore>(); }

    /// Also registers the products with the billing service, once per process.
    void init() override;
    void purchaseItem(StoreItemBase* item) override;

    /// Has the fields "itemId", "receipt" and "transactionId".
    Value lastPurchaseReceiptObject() const override { return lastReceipt_; }
    std::string appStoreLink() const override;

protected:
    /// Copies the receipt into the payment.
    void addProof(StoreEvent::Payment& payment, const Purchase& purchase) const override;

private:
    void registerProducts();
    void onInitResult(bool succeeded, const std::string& message);
    void onPurchaseResult(StoreItemBase* requested, const std::optional<Purchase>& purchase);

    bool initialized_ = false;
    Value lastReceipt_;
};
