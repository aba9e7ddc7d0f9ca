// Anything that is sold.
#pragma once

class IStoreItem {
public:
    virtual ~IStoreItem() = default;

    /// The product's id in the platform's store, by which the server knows it too.
    virtual const std::string& itemId() const = 0;
    /// The price in whole units.
    virtual std::int32_t value() const = 0;
    virtual std::int32_t totalQuantity() const = 0;
};
