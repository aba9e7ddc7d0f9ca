// URL helpers.
#pragma once

/// Returns the lower-case scheme ("https" for "HTTPS://host/"), or an empty string.
std::string addressScheme(std::string_view address);

/// Whether the host name or IP address stands for this machine.
bool isLoopback(std::string_view host);

/// Encodes a query value: "a&b" becomes "a%26b".
std::string percentEncode(std::string_view text);

/// Percent-encodes spaces, control characters and non-ASCII bytes, and leaves the rest.
std::string cleanAddress(std::string_view address);
