// The overlay of a card that is out of play: a shade, plus the BINGO stamp once it has won.
#pragma once
#include "runtime/display/Image.h"

/// Unlike the cover of a collection card, it lets the card show through. The origin is the centre of the card.
class GameCardCover : public View {
public:
    GameCardCover();

    /// Sizes the overlay for the tablet card layout if `largeScreen` is set, otherwise for the phone layout.
    void fit(bool largeScreen);

    /// Fades the shade in, within `time` seconds.
    void darken(double time);
    /// Removes the shade when the card is playable again.
    void clear();
    /// Waits for `delay` seconds, then fades the shade out and in again within `time` seconds.
    void blink(double delay, double time);
    /// Animates the BINGO stamp onto the card.
    void stampBingo();

private:
    Ref<Image> shade_, bingo_;
    double bingoScale_ = 1;
};
