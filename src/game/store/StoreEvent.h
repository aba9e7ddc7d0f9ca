// Events of the store, all dispatched on Game's bus.
#pragma once
#include "game/store/items/StoreItemBase.h"
#include "runtime/core/Event.h"

struct StoreEvent {
    /// A completed payment and its proof. Each platform fills only its own proof fields.
    struct Payment {
        Ref<StoreItemBase> item;
        std::string purchaseToken, signature; // Google Play
        std::string userId, receiptId; // Amazon
        std::string receipt; // App Store
        std::string facebookPaymentId; // web page
    };

    /// The platform has reported that the player paid. The player receives the item only after the server has confirmed
    /// the payment. If the server refuses it, PURCHASE_FAILED follows.
    static constexpr EventType<Payment> PURCHASE_COMPLETED{"PurchaseCompleted"};
    /// The payment was cancelled, or the platform or the server refused it. Carries the item id.
    static constexpr EventType<std::string> PURCHASE_FAILED{"PurchaseFailed"};
    /// Requests opening the store's cash tab. For code that cannot depend on ShowStore directly.
    static constexpr EventType<> SHOW_CASH_STORE{"ShowCashStore"};
    /// Requests the invite-friends dialog after the player closes the store while low on cash or power-ups.
    static constexpr EventType<> INVITE_FRIENDS{"StoreInviteFriends"};
};
