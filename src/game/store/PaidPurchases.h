// What players have paid for on this device, until they have it for certain.
#pragma once
#include "game/store/StoreEvent.h"
#include "runtime/storage/EncryptedStore.h"

/// The money is gone already, so nothing here may be lost, whatever happens to the connection or the program.
class PaidPurchases : public Object {
public:
    PaidPurchases();

    /// The server confirms the item, and the player has it. Whether the server has heard of that shows at the next
    /// sign-in, by what the player has spent.
    void granted(std::string_view itemId);
    /// False when the item is not here.
    bool refused(std::string_view itemId);
    /// True once for an item that is paid and cannot be granted yet.
    bool isToBeTold(std::string_view itemId);

private:
    struct Purchase {
        std::uint64_t playerId; // 0 for whoever signs in next
        protocol::PurchaseMessage message;
        bool told = false;
        std::optional<std::uint32_t> grantedAt = {}; // what he had spent then in all, with this
    };

    void onPurchaseCompleted(const StoreEvent::Payment& payment);
    void sendAll();
    static void send(const protocol::PurchaseMessage& purchase);
    Purchase* find(std::string_view itemId);
    void load();
    void save();

    EncryptedStore store_;
    std::vector<Purchase> purchases_;
    std::uint64_t playerId_ = 0; // who has signed in last
};
