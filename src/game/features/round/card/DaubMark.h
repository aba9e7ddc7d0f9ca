// The player's mark on a number of a bingo card, made with his dauber. The number stays to be read above it.
#pragma once
#include "runtime/display/Image.h"

class GameCard;
class GameCardCell;

class DaubMark : public Image {
public:
    DaubMark(GameCard* card, GameCardCell* cell);

    /// It comes down on the number, which gives way.
    void stamp();
    /// It is there at once.
    void lie();
    /// The cell has moved.
    void place();
    /// The player has another dauber, or the card is doubled or no longer.
    void refresh(bool x2);

private:
    Weak<GameCard> card_;
    Weak<GameCardCell> cell_;
};
