#include "game/platform/canvas/HttpCookies.h"

#include "game/net/ConnectionManager.h"
#include "game/platform/canvas/pageBridge.h"

std::optional<std::string> HttpCookies::getCookie(const std::string& key)
try {
    const Value cookie = pageBridge()->call("getCookie", {key});
    return cookie.isPresent() ? std::optional(cookie.toText()) : std::nullopt;
} catch (const std::runtime_error& error) {
    ConnectionManager::instance()->sendClientMessage(
        std::string("Error in HttpCookies.gC(), ") + error.what());
    return std::nullopt;
}

void HttpCookies::setCookie(const std::string& key, const std::string& val)
try {
    pageBridge()->call("setCookie", {key, val});
} catch (const std::runtime_error& error) {
    ConnectionManager::instance()->sendClientMessage(
        std::string("Error in HttpCookies.sC(), ") + error.what());
}
