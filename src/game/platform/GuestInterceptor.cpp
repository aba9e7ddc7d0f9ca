#include "game/platform/GuestInterceptor.h"

#include "game/GameManager.h"
#include "game/logging/SOSLog.h"
#include "runtime/core/numbers.h"
#include "runtime/device/Device.h"

GuestInterceptor::GuestInterceptor() : store_(device.dataFolder) { }

void GuestInterceptor::storeValue(std::string_view key, const std::optional<std::string>& value)
{
    if (value)
        store_.set(key, *value);
    else
        store_.remove(key);
}

std::optional<std::uint64_t> GuestInterceptor::playerId()
{
    const auto digits = store_.get(GameManager::PLAYER_ID_KEY);
    return digits ? readId(*digits) : std::nullopt;
}

void GuestInterceptor::setPlayerId(std::optional<std::uint64_t> id)
{
    storeValue(GameManager::PLAYER_ID_KEY, id ? std::optional(std::to_string(*id)) : std::nullopt);
}

std::optional<std::string> GuestInterceptor::pwdHash()
{
    auto hash = store_.get(GameManager::PWD_HASH_KEY);
    SOSLog::hide(hash.value_or(""));
    return hash;
}

void GuestInterceptor::setPwdHash(const std::optional<std::string>& hash)
{
    SOSLog::hide(hash.value_or(""));
    storeValue(GameManager::PWD_HASH_KEY, hash);
}
