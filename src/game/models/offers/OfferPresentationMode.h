// Flags that say how the lobby advertises an offer.
#pragma once

struct OfferPresentationMode {
    static constexpr std::uint32_t BADGE_LOBBY = 1;
    static constexpr std::uint32_t BADGE_STORE_BTN = 2;
    static constexpr std::uint32_t STORE_BTN_CROSS_RIBBON_SALE = 4;
    static constexpr std::uint32_t STORE_BTN_CROSS_RIBBON_NEW = 8;
    static constexpr std::uint32_t STORE_BTN_CROSS_RIBBON_FREE = 16;
    static constexpr std::uint32_t STORE_BTN_BOTTOM_RIBBON = 32;
    static constexpr std::uint32_t SESSION_SINGLE_SHOW = 64;

    /// Any of these makes the STORE button open the offer.
    static constexpr std::uint32_t STORE_BTN_CROSS_RIBBONS_FLAGS = STORE_BTN_CROSS_RIBBON_SALE
        | STORE_BTN_CROSS_RIBBON_NEW | STORE_BTN_CROSS_RIBBON_FREE | STORE_BTN_BOTTOM_RIBBON;

    static constexpr bool check(std::uint32_t value, std::uint32_t flag) { return (value & flag) != 0; }
};
