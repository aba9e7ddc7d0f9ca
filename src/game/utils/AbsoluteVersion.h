// Versions as numbers, which can be compared.
#pragma once

struct AbsoluteVersion {
    /// 1010000 for "1.10.0". Only versions with the same number of parts compare as expected.
    static double fromString(std::string_view version);
};
