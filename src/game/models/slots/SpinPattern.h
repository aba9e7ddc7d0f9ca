// How long the reels spin, and when each of them stops.
#pragma once

struct SpinPattern {
    static constexpr std::string_view SIMPLE = "SIMPLE";
    static constexpr std::string_view LONG = "LONG";
    static constexpr std::string_view TWISTING = "TWISTING"; // the last reel stops late
    static constexpr std::string_view SHORT = "SHORT";
    static constexpr std::string_view TWISTING_SHORT = "TWISTING_SHORT";

    /// Returns the seconds from the start of a spin until the first reel stops.
    static double getSpinTime(std::string_view pattern);
    /// Returns each reel's stop delay in milliseconds. Reels that the pattern does not cover get their index
    /// times `stubDelay`.
    static std::vector<int> getStopDelays(std::string_view pattern, int reelsCount, int stubDelay = 100);

    /// Picks SIMPLE, LONG or TWISTING at random, mostly SIMPLE.
    static std::string_view getWeightedSpinPattern();
    /// Picks SHORT or, less often, TWISTING_SHORT at random, for a player who taps SPIN quickly.
    static std::string_view getForSpeedSpin();
};
