// In a player's very first round: shows him where to claim his bingo, if he does not find it by himself.
#pragma once
#include "runtime/core/Clock.h"

class GameCard;

/// Everything but the button is darkened, and a hand points at it. Once for each card.
class BingoButtonTutor : public Object {
public:
    explicit BingoButtonTutor(GameCard* card) : card_(card) { }

    /// The card has got another number. If it has a bingo now, the player is given a moment.
    void onDaub();
    void hide();

private:
    void show();

    Weak<GameCard> card_;
    ClockId showing_ = 0; // 0 until there is a bingo
    bool shown_ = false;
};
