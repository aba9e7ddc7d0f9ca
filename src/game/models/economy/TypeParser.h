// What settings and offers call the commodities, as the numbers that the server uses.
#pragma once

struct TypeParser {
    static constexpr std::string_view FREE = "FREE";

    /// -1 for a name that there is not. Small letters are other names.
    static int parseFromString(std::string_view text);
};
