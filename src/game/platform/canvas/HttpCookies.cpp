#include "game/platform/canvas/HttpCookies.h"

#include "game/platform/canvas/pageBridge.h"

std::optional<std::string> HttpCookies::getCookie(const std::string& key)
{
    const Value cookie = pageBridge()->call("getCookie", {key});
    return cookie.isPresent() ? std::optional(cookie.toText()) : std::nullopt;
}

void HttpCookies::setCookie(const std::string& key, const std::string& val)
{
    pageBridge()->call("setCookie", {key, val});
}
