// Adds numbers that the server sent, which may be at the edge of their type.
#pragma once

/// Returns the nearest limit if the sum is out of range.
constexpr std::int32_t addCounts(std::int32_t a, std::int32_t b)
{
    return std::int32_t(std::clamp<std::int64_t>(std::int64_t(a) + b,
        std::numeric_limits<std::int32_t>::min(), std::numeric_limits<std::int32_t>::max()));
}
