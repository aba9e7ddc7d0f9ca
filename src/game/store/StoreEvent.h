// What the platform's store tells the game.
#pragma once
#include "game/store/items/StoreItemBase.h"
#include "runtime/core/Event.h"

struct StoreEvent {
    /// Something has been paid, and what proves it. Each store fills in its own.
    struct Payment {
        Ref<StoreItemBase> item;
        std::string purchaseToken, signature; // Google Play
        std::string userId, receiptId; // Amazon
        std::string receipt; // App Store
        std::string facebookPaymentId; // web page
    };

    /// On Game's bus
    static constexpr EventType<Payment> PURCHASE_COMPLETED{"PurchaseCompleted"};
};
