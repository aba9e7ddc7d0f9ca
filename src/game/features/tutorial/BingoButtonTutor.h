// Points at the BINGO button in the player's first round, if they don't press it on their own.
#pragma once
#include "runtime/core/Clock.h"

class GameCard;

/// Dims everything except the button and shows the tutorial hand. Runs once per card.
class BingoButtonTutor : public Object {
public:
    explicit BingoButtonTutor(GameCard* card) : card_(card) { }

    /// Called after each daub. If the card now has a bingo, schedules the hint.
    void onDaub();
    /// Hides the hint, or cancels it if it has not appeared yet.
    void hide();
    /// Hides the hint if it is shown, because it doesn't move with the card.
    void onResize();

private:
    void show();

    Weak<GameCard> card_;
    ClockId showCall_ = 0; // 0 until there is a bingo
    bool shown_ = false;
};
