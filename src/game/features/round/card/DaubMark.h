// The dauber's mark on a card cell. It is drawn beneath the number.
#pragma once
#include "runtime/display/Image.h"

class GameCard;
class GameCardCell;

class DaubMark : public Image {
public:
    DaubMark(GameCard* card, GameCardCell* cell);

    /// Shows the mark with a stamping animation that also squashes the number.
    void stamp();
    /// Shows the mark without animation.
    void showInstantly();
    /// Repositions the mark after the cell has moved.
    void place();
    /// Updates the texture after the player has changed the dauber, or when an x2 power-up starts or ends. `x2` is true
    /// while such a power-up doubles the card's rewards.
    void refresh(bool x2);

private:
    Weak<GameCard> card_;
    Weak<GameCardCell> cell_;
};
