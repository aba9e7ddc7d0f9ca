// The platform's store, where players pay with real money.
#pragma once

class StoreItemBase;

class IStore {
public:
    virtual ~IStore() = default;

    /// A player has signed in.
    virtual void init() { }
    virtual void purchaseItem(StoreItemBase* item) = 0;
    /// The server has granted or refused it. None when the catalogue does not know it.
    virtual void consumeItem(StoreItemBase* item) = 0;
};
