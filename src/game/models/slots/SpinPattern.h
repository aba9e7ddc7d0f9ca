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
    /// Returns for each reel how many milliseconds after the first reel it stops. The patterns define this for three
    /// reels. For any further reel it is the reel's index times `stubDelay`.
    static std::vector<int> getStopDelays(std::string_view pattern, int reelsCount, int stubDelay = 100);

    /// Picks SIMPLE, LONG or TWISTING at random, mostly SIMPLE.
    static std::string_view getWeightedSpinPattern();
    /// Picks SHORT or, less often, TWISTING_SHORT at random, for a player who taps SPIN quickly.
    static std::string_view getForSpeedSpin();
};
