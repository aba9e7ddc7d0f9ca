// The orientation names that a mobile device reports.
#pragma once

struct DeviceOrientation {
    static constexpr std::string_view DEFAULT = "default";
    static constexpr std::string_view ROTATED_LEFT = "rotatedLeft";
    static constexpr std::string_view ROTATED_RIGHT = "rotatedRight";
    static constexpr std::string_view UNKNOWN = "unknown";
    static constexpr std::string_view UPSIDE_DOWN = "upsideDown";

    static constexpr std::string_view getByString(std::string_view text)
    {
        for (const std::string_view each : {DEFAULT, ROTATED_LEFT, ROTATED_RIGHT, UPSIDE_DOWN})
            if (each == text)
                return each;
        return UNKNOWN;
    }
};
