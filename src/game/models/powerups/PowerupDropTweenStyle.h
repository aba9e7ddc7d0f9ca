// The animation styles for power-up icons that drop onto the cards.
#pragma once

/// A power-up that the player uses has the default style. STAKES is for the power-ups that a high stake drops at the
/// start of a round.
struct PowerupDropTweenStyle {
    static constexpr const char* DEFAULT = "DEFAULT"; // the icons pop up on one card after the other
    static constexpr const char* STAKES = "STAKES"; // the icons fly in from the centre, to all cards at once
};
