// Base class of the platform layers (IInterceptor): stores the guest credentials in encrypted storage.
#pragma once
#include "game/platform/IInterceptor.h"
#include "runtime/storage/EncryptedStore.h"

/// A guest plays without a social network login. Their credentials are a player id and a random password. The password
/// is called pwdHash here, although it is not a hash. If the server keeps refusing the credentials, archiveGuest() sets
/// them aside, and the next sign-in tries to create a new guest. If the server refuses that too, restoreGuest() brings
/// the credentials back.
class GuestInterceptor : public Object, public IInterceptor {
public:
    std::optional<std::uint64_t> playerId() override;
    void setPlayerId(std::optional<std::uint64_t> id) override;
    std::optional<std::string> pwdHash() override;
    void setPwdHash(const std::optional<std::string>& hash) override;
    void archiveGuest() override;
    void restoreGuest() override;

protected:
    GuestInterceptor();

    /// Stores the value; nullopt removes the key.
    void storeValue(std::string_view key, const std::optional<std::string>& value);

    EncryptedStore store_;

private:
    struct Guest {
        std::string id, password;
    };

    std::optional<Guest> archivedGuest_; // the credentials last set aside, for restoreGuest()
};
