#include "game/platform/GuestInterceptor.h"

#include "game/GameManager.h"
#include "game/logging/SOSLog.h"
#include "runtime/core/numbers.h"
#include "runtime/device/Device.h"
#include "runtime/storage/amf.h"

namespace {

/// Lists the credentials of all archived guests.
constexpr std::string_view FORMER_GUESTS_KEY = "FormerGuests";

}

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

void GuestInterceptor::archiveGuest()
{
    archivedGuest_.reset();
    const auto password = store_.get(GameManager::PWD_HASH_KEY);
    if (!password)
        return;
    const Guest guest{store_.get(GameManager::PLAYER_ID_KEY).value_or(""), *password};
    Value guests = Value::list();
    if (const auto earlier = store_.get(FORMER_GUESTS_KEY))
        guests = readAmf(*earlier);
    guests.add(Value::object({{"id", guest.id}, {"password", guest.password}}));
    if (!store_.set(FORMER_GUESTS_KEY, writeAmf(guests)))
        return;
    archivedGuest_ = guest;
    clearPlayerID();
    clearPasswordHash();
}

void GuestInterceptor::restoreGuest()
{
    if (const auto guest = std::exchange(archivedGuest_, {})) {
        setPwdHash(guest->password);
        setPlayerId(readId(guest->id));
    }
}
