// Maps iPhone and iPad model codes to names and capabilities.
#pragma once

struct IPhoneModelDecoder {
    /// Returns "iPhone X" for "iPhone10,6". An unknown code is returned unchanged.
    static std::string decode(const std::string& modelString);
    /// Takes the name that decode() returns. Every model with a notch counts as an iPhone X.
    static bool isIPhoneX(std::string_view modelString);
    /// Takes the model code. Whether the model has too little memory for the 720p assets.
    static bool needToForce480(std::string_view modelString);
    /// Takes the model code. Whether the model is too slow for optional display filters (see Filter::optionalOn).
    static bool needToDisableFilters(std::string_view modelString);
};
