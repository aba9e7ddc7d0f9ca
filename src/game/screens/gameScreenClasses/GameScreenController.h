// Leads the player through a round on the game screen.
#pragma once
#include "runtime/core/Object.h"

class GameScreen;

class GameScreenController : public Object {
public:
    explicit GameScreenController(GameScreen* gameScreen) : gameScreen_(gameScreen) { }

    /// The screen has come onto the stage, or leaves it.
    void init();
    void destroy();

    /// The cards are no longer doubled.
    void x2Clean() { }

    // The connection is slow: told on the cards in a round, else in the lobby
    void showConnectionWarning() { connectionWarning_ = true; }
    void hideConnectionWarning() { connectionWarning_ = false; }
    bool connectionWarning() const { return connectionWarning_; }

private:
    void onBuyCardsOk();
    void onRoundStarted();

    Weak<GameScreen> gameScreen_;
    bool connectionWarning_ = false;
};
