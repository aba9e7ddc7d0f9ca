// The cookies of the page around the game. Without a page there are none.
#pragma once

struct HttpCookies {
    /// None when it is not set.
    static std::optional<std::string> getCookie(const std::string& key);
    static void setCookie(const std::string& key, const std::string& val);
};
