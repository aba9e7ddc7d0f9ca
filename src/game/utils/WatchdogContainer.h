// Those who watch the game while it runs.
#pragma once
#include "game/utils/connection/ConnectionWatchdog.h"

class WatchdogContainer : public Object {
public:
    ConnectionWatchdog* connectionWatchdog() const { return connectionWatchdog_; }

    /// They work in each frame of the game.
    void initialize(View* game) { connectionWatchdog_->initialize(game); }

private:
    Ref<ConnectionWatchdog> connectionWatchdog_ = make<ConnectionWatchdog>();
};
