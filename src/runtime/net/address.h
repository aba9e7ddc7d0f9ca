// Web addresses as texts.
#pragma once

/// "https" for "HTTPS://host/"; empty when the address names no scheme.
std::string addressScheme(std::string_view address);

/// The text as it stands in a query: "a&b" becomes "a%26b".
std::string percentEncode(std::string_view text);

/// Blanks, control characters and letters beyond ASCII become what may stand in an address; the rest stays.
std::string cleanAddress(std::string_view address);
