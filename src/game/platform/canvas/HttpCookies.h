// Reads and writes the cookies of the embedding web page. Without a page there are none.
#pragma once

struct HttpCookies {
    /// Returns nothing if the cookie is not set.
    static std::optional<std::string> getCookie(const std::string& key);
    static void setCookie(const std::string& key, const std::string& val);
};
