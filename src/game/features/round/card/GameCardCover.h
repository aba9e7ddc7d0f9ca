// What lies over a bingo card that cannot be played now: a shade, and the word BINGO once it has won.
#pragma once
#include "runtime/display/Image.h"

/// Its 0, 0 is the middle of the card.
class GameCardCover : public View {
public:
    GameCardCover();

    /// Fits it to the cards of phones or tablets.
    void fit(bool largeScreen);

    void darken(double time);
    /// The card can be played again.
    void clear();
    /// The shade goes for a moment.
    void blink(double delay, double time);
    /// The word comes down on the card.
    void stampBingo();

private:
    Ref<Image> shade_, bingo_;
    double bingoScale_ = 1;
};
