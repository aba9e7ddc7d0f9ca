// Converts the commodity names used in settings and offers to protocol types.
#pragma once

struct TypeParser {
    /// The price type of free offers. It has no protocol type.
    static constexpr std::string_view FREE = "FREE";

    /// Case-sensitive. Returns -1 for an unknown name.
    static int parseFromString(std::string_view text);
};
