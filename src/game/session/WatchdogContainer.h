// Owns the watchdogs, which monitor the frame rate, the connection and the loading time.
#pragma once
#include "game/net/ConnectionWatchdog.h"
#include "game/session/FramerateWatchdog.h"
#include "game/session/LoadingWatchdog.h"

class WatchdogContainer : public Object {
public:
    FramerateWatchdog* framerateWatchdog() const { return framerateWatchdog_; }
    LoadingWatchdog* loadingWatchdog() const { return loadingWatchdog_; }
    ConnectionWatchdog* connectionWatchdog() const { return connectionWatchdog_; }

    /// Starts the watchdogs, which then run at every frame. `game` is the root view.
    void initialize(View* game)
    {
        framerateWatchdog_->initialize();
        connectionWatchdog_->initialize(game);
        loadingWatchdog_->initialize(game);
    }

private:
    Ref<FramerateWatchdog> framerateWatchdog_ = make<FramerateWatchdog>();
    Ref<LoadingWatchdog> loadingWatchdog_ = make<LoadingWatchdog>();
    Ref<ConnectionWatchdog> connectionWatchdog_ = make<ConnectionWatchdog>();
};
