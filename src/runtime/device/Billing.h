// The store of the platform, where the player pays with real money.
#pragma once
#include "runtime/device/Sheet.h"

/// Proof that an item has been paid for. Whoever shows it to the server gets the item, so it belongs in no log.
struct Purchase {
    std::string itemId;
    std::string orderId;
    std::string token; // or receipt
    std::string signature;
    std::string userId; // of the player in the store
};

/// On a desktop nobody pays: a sheet asks, and the player's word is enough.
class Billing : public Object {
public:
    /// Registers the products on sale. `done` receives whether that worked, and a message.
    void init(std::vector<std::string> productIds, const Callback<bool, const std::string&>& done);
    const std::vector<std::string>& products() const { return products_; }

    /// `offer` is what the player reads, such as "5,000 cash for $4.99". `done` takes none when the player cancels.
    void buy(
        const std::string& itemId, const std::string& offer, Callback<const std::optional<Purchase>&> done);

    /// Paid for and not yet consumed, also in earlier runs.
    std::vector<Purchase> purchases() const;
    /// The item has been handed over and can be bought again.
    void consume(const std::string& token);

    /// The open question; none when nothing is being bought.
    Sheet* sheet() const { return sheet_; }

private:
    Purchase pay(const std::string& itemId) const;

    std::vector<std::string> products_;
    Ref<Sheet> sheet_;
};
