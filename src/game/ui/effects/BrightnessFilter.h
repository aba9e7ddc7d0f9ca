// A filter that brightens a view towards white.
#pragma once
#include "runtime/display/Filter.h"

/// Optional: skipped on slow devices.
class BrightnessFilter : public Filter {
public:
    explicit BrightnessFilter(double brightness = 0)
    {
        setOptional(true);
        setBrightness(brightness);
    }

    /// 0 changes nothing, 1 is all white.
    double brightness() const { return brightness_; }

    void setBrightness(double brightness)
    {
        brightness_ = brightness;
        setColors(lighter(float(brightness)));
    }

private:
    double brightness_ = 0;
};

/// Lets a tween animate the brightness of a filter.
inline constexpr auto BRIGHTNESS = property<&BrightnessFilter::brightness, &BrightnessFilter::setBrightness>;
