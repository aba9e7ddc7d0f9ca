// Rounding for products and quotients of decimal factors such as 1.1, which a double cannot represent exactly.
#pragma once

/// Rounds a non-negative number up. 100 * 1.1 is slightly more than 110 as a double, but must not become 111.
inline double roundUp(double number)
{
    return std::ceil(number * (1 - 1e-12));
}

/// Rounds a non-negative number down. 110 / 1.1 is slightly less than 100 as a double, but must not become 99.
inline double roundDown(double number)
{
    return std::floor(number * (1 + 1e-12));
}
