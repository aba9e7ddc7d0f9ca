// The power-up meter of a round: daubs charge it, and then it can be fired.
#pragma once
#include "runtime/controls/Control.h"

class PowerupDisplay : public Control {
public:
    /// One step further.
    void advance() { }
    /// For a new round.
    void reset() { }
    void usePowerup() { }
    /// The round is over, and the player's power-ups change without it.
    void stripListeners() { }
};
