// Converts the commodity names used in settings and offers to protocol types.
#pragma once

struct TypeParser {
    /// The price type of free offers. It is not a commodity, so parseFromString() returns -1 for it.
    static constexpr std::string_view FREE = "FREE";

    /// Returns the protocol::Type for a name such as "CASH" (case-sensitive), or -1 for an unknown name.
    static int parseFromString(std::string_view text);
};
