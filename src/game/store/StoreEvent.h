// Events of the store, all dispatched on Game's bus.
#pragma once
#include "game/store/items/StoreItemBase.h"
#include "runtime/core/Event.h"

struct StoreEvent {
    /// A completed payment and its proof. Each adapter fills in the fields of its own platform.
    struct Payment {
        Ref<StoreItemBase> item;
        std::string purchaseToken, signature; // Google Play
        std::string userId, receiptId; // Amazon
        std::string receipt; // App Store
        std::string facebookPaymentId; // web page
    };

    static constexpr EventType<Payment> PURCHASE_COMPLETED{"PurchaseCompleted"};
    /// The payment was cancelled, or the platform or the server refused it. Carries the item id.
    static constexpr EventType<std::string> PURCHASE_FAILED{"PurchaseFailed"};
    /// Asks for the store's cash tab, on behalf of code that cannot include ShowStore.
    static constexpr EventType<> SHOW_CASH_STORE{"ShowCashStore"};
    /// The player has left the store short of cash or power-ups; asks for the invite-friends dialog.
    static constexpr EventType<> INVITE_FRIENDS{"StoreInviteFriends"};
};
