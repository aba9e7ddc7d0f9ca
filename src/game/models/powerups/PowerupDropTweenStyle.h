// The animation styles for power-up icons landing on the cards.
#pragma once

struct PowerupDropTweenStyle {
    static constexpr const char* DEFAULT = "DEFAULT"; // one card after the other
    static constexpr const char* STAKES = "STAKES"; // spinning, on all cards at once
};
