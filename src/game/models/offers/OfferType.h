// The kinds of offer, as the settings file names them.
#pragma once

struct OfferType {
    static constexpr std::string_view FIRST_PAYMENT = "FIRST_PAYMENT";
    static constexpr std::string_view BASE = "BASE";
    static constexpr std::string_view EVENT = "EVENT";
    static constexpr std::string_view EVENT_MULTIPACK = "EVENT_MULTIPACK";
    static constexpr std::string_view SINGLE_SHOW = "SINGLE_SHOW";
};
