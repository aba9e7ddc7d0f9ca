// The store adapter of the canvas edition, which pays through the social network's "pay" dialog.
#pragma once
#include "game/store/IStore.h"
#include "runtime/core/shared.h"

class FacebookStore : public Object, public IStore {
public:
    static FacebookStore* instance() { return shared<FacebookStore>(); }

    void purchaseItem(StoreItemBase* item) override;
    void consumeItem(StoreItemBase* /*item*/) override { }
    std::set<std::string> openPayments() const override;

private:
    /// `answers` has what the same dialog has answered before.
    void onPayResult(StoreItemBase* item, std::set<std::string>& answers, const Value& result);

    std::map<std::string, std::int64_t> open_; // uptime in milliseconds when each payment began, by item id
};
