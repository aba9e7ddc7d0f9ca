// Versions as numbers, which can be compared.
#pragma once

struct AbsoluteVersion {
    /// 1010000 for "1.10.0", and for "1.10" too. Not-a-number, which is neither older nor newer than anything, for a
    /// part that is no number.
    static double fromString(std::string_view version);
};
