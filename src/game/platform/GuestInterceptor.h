// Base class of the platform layers (IInterceptor): stores the guest credentials in encrypted storage.
#pragma once
#include "game/platform/IInterceptor.h"
#include "runtime/storage/EncryptedStore.h"

class GuestInterceptor : public Object, public IInterceptor {
public:
    std::optional<std::uint64_t> playerId() override;
    void setPlayerId(std::optional<std::uint64_t> id) override;
    std::optional<std::string> pwdHash() override;
    void setPwdHash(const std::optional<std::string>& hash) override;

protected:
    GuestInterceptor();

    /// Stores the value; nullopt removes the key.
    void storeValue(std::string_view key, const std::optional<std::string>& value);

    EncryptedStore store_;
};
