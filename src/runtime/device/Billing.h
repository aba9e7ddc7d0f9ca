// A local stand-in for the platform's in-app billing service.
#pragma once
#include "runtime/device/Sheet.h"

/// Proof of payment. Anyone who presents it to the server gets the item, so never log it.
struct Purchase {
    std::string itemId; // the product id
    std::string orderId;
    std::string token; // identifies the purchase; some stores call it the receipt id
    std::string signature;
    std::string userId; // the player's store account
};

/// The titles of products, by product id. A real store has them in its catalogue; here the game sets them.
struct ProductTitles : Object {
    std::map<std::string, std::string> byId;
};

/// No money is charged: the player just confirms the purchase in a system dialog (Sheet). Unlike a real store, this one
/// forgets payments and deliveries while the disk is full, so the player can then lose an item or get it twice.
class Billing : public Object {
public:
    /// Registers the products on sale. `done` receives whether that worked, and a text for the log.
    void init(std::vector<std::string> productIds, const Callback<bool, const std::string&>& done);
    const std::vector<std::string>& products() const { return products_; }

    /// The dialog shows `details`, such as "Price: 4.99 USD", below the product's title. `done` receives nullopt if the
    /// player cancels.
    void buy(
        const std::string& itemId, const std::string& details, Callback<const std::optional<Purchase>&> done);

    /// Returns the paid, unconsumed purchases, including those of earlier runs.
    std::vector<Purchase> purchases() const;
    /// Marks a purchase as delivered, so that the item can be bought again.
    void consume(const std::string& token);

    /// Returns the open confirmation sheet, or null.
    Sheet* sheet() const { return sheet_; }

private:
    Purchase pay(const std::string& itemId) const;

    std::vector<std::string> products_;
    Ref<Sheet> sheet_;
};
