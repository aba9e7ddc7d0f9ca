// Converts version strings to comparable numbers.
#pragma once

struct AbsoluteVersion {
    /// Returns 1010000 for "1.10.0" and "1.10". Returns NaN, which is neither older nor newer than any version, if a
    /// component is not a number.
    static double fromString(std::string_view version);
};
