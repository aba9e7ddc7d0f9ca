// Anything sold through the store or an offer.
#pragma once

class IStoreItem {
public:
    virtual ~IStoreItem() = default;

    /// The product id in the platform's store and on the server. Empty if the settings give none; look-ups never
    /// match an empty id.
    virtual const std::string& itemId() const = 0;
    /// The price in whole dollars, cash or dust. Some classes round the cents, others drop them.
    virtual std::int32_t value() const = 0;
    /// How many units the item contains, such as the amount of cash in a pack.
    virtual std::int32_t totalQuantity() const = 0;
};
