// How the marks of power-ups land on the cards of a round.
#pragma once

struct PowerupDropTweenStyle {
    static constexpr const char* DEFAULT = "DEFAULT"; // one card after the other
    static constexpr const char* STAKES = "STAKES"; // spinning, on all cards at once
};
