// Reports the loading time to analytics, with one event per second.
#pragma once
#include "runtime/core/Object.h"

class View;

/// Events are queued until a player is signed in.
class LoadingWatchdog : public Object {
public:
    /// Starts reporting the seconds since the start of the program. Checks the time on each frame event of `game`.
    void initialize(View* game);
    /// Called when the game reloads. Starts measuring again from 0 seconds.
    void restart();
    /// Called when loading has finished.
    void transitionedFromLoadingScreen();

private:
    void onFrame();
    int secondsPassed() const;
    void reportUpTo(int second);
    void report(int second);
    void sendQueue();
    void reportLoaded();

    Weak<View> game_;
    std::int64_t start_ = 0; // uptime in milliseconds
    int lastLoggedSecondOfLoading_ = 0;
    int loadEndTime_ = 0; // in seconds since `start_`
    /// Loading finished while the game was in the background. This is reported when the game returns to the foreground.
    bool reportsOnActivation_ = false;
    std::vector<int> queue_; // seconds whose events wait for a signed-in player
};
