// Tells the statistics how long the player has to wait for the game: an event for each second.
#pragma once
#include "runtime/core/Object.h"

class View;

/// Until there is a player, the seconds are kept for him.
class LoadingWatchdog : public Object {
public:
    void initialize(View* game);
    /// The game loads anew, and the seconds count from 1 again.
    void restart();
    /// The game is there.
    void transitionedFromLoadingScreen();

private:
    void onFrame();
    int secondsPassed() const;
    void reportUpTo(int second);
    void report(int second);
    void sendQueue();
    void reportLoaded();

    Weak<View> game_;
    std::int64_t start_ = 0; // milliseconds of the process
    int lastLoggedSecondOfLoading_ = 0;
    int loadEndTime_ = 0;
    bool tellsOnActivation_ = false;
    std::vector<int> queue_;
};
