// The limiter of the mixed sounds.
#pragma once

/// Compresses everything above 0.8 to stay below 1.
inline float softLimit(float sample)
{
    constexpr float knee = 0.8F;
    constexpr float room = 1 - knee;
    const float size = std::abs(sample);
    return size <= knee ? sample : std::copysign(knee + room * std::tanh((size - knee) / room), sample);
}
