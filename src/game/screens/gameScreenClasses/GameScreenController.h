// Leads the player through a round on the game screen.
#pragma once
#include "runtime/core/Object.h"

class GameScreenController : public Object {
public:
    // The connection is slow: told on the cards in a round, else in the lobby
    void showConnectionWarning() { connectionWarning_ = true; }
    void hideConnectionWarning() { connectionWarning_ = false; }
    bool connectionWarning() const { return connectionWarning_; }

private:
    bool connectionWarning_ = false;
};
