#include "runtime/net/address.h"

namespace {

bool isLetterOrDigit(char c)
{
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

std::string encode(std::string_view text, auto isSafe)
{
    std::string encoded;
    for (const char c : text) {
        if (isSafe(c)) {
            encoded += c;
            continue;
        }
        constexpr std::string_view digits = "0123456789ABCDEF";
        const auto byte = static_cast<unsigned char>(c);
        encoded += {'%', digits[byte >> 4], digits[byte & 15]};
    }
    return encoded;
}

}

std::string addressScheme(std::string_view address)
{
    std::string scheme(address.substr(0, address.find(':')));
    const bool valid = scheme.size() < address.size() && !scheme.empty()
        && std::ranges::all_of(
            scheme, [](char c) { return isLetterOrDigit(c) || c == '-' || c == '+' || c == '.'; });
    if (!valid)
        return {};
    std::ranges::transform(
        scheme, scheme.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    return scheme;
}

bool isLoopback(std::string_view host)
{
    return host == "localhost" || host == "::1" || host.starts_with("127.");
}

std::string percentEncode(std::string_view text)
{
    return encode(text, [](char c) {
        return isLetterOrDigit(c) || std::string_view("-._~").find(c) != std::string_view::npos;
    });
}

std::string cleanAddress(std::string_view address)
{
    return encode(address, [](char c) {
        return c > ' ' && c < 127 && std::string_view("\"<>\\^`{|}").find(c) == std::string_view::npos;
    });
}
