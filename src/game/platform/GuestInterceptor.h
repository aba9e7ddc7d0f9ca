// Base class of the platform layers (IInterceptor): stores the guest credentials in encrypted storage.
#pragma once
#include "game/platform/IInterceptor.h"
#include "runtime/storage/EncryptedStore.h"

/// A guest plays without a social network login. The server knows them by an id and a generated password. If the server
/// keeps refusing these credentials, archiveGuest() sets them aside, and the next sign-in creates a new guest.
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

    std::optional<Guest> archivedGuest_; // the credentials last set aside; restoreGuest() uses them again
};
