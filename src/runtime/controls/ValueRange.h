// A numeric range with steps counted from the minimum.
#pragma once

struct ValueRange {
    double minimum = 0;
    double maximum = 1;
    double step = 0; // 0 means continuous

    /// Returns the nearest allowed value; halves round up.
    double snapped(double value) const
    {
        value = std::clamp(value, minimum, maximum);
        if (step <= 0)
            return value;
        constexpr double precision = 1e9; // 0.3, not 0.30000000000000004
        const double stepped = minimum + std::floor((value - minimum) / step + 0.5 + 1 / precision) * step;
        return std::min(std::round(stepped * precision) / precision, maximum);
    }
};
