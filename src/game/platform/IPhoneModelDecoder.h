// What the game knows about single models of iPhones and iPads, by the codes that they report.
#pragma once

struct IPhoneModelDecoder {
    /// "iPhone X" for "iPhone10,6"; a text that is no known code comes back as it is.
    static std::string decode(const std::string& modelString);
    /// Takes the name, not the code. All that have a notch are of the iPhone X family.
    static bool isIPhoneX(std::string_view modelString);
    /// Too little memory for the large pictures.
    static bool needToForce480(std::string_view modelString);
    /// Too slow for filters that a view can do without.
    static bool needToDisableFilters(std::string_view modelString);
};
