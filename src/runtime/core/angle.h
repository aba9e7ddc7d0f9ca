// Converts angles. Rotations are in radians everywhere.
#pragma once
#include <numbers>

constexpr double radians(double degrees)
{
    return degrees * std::numbers::pi / 180;
}
