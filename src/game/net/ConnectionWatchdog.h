// Notices a game server that has gone quiet.
#pragma once
#include "runtime/core/Object.h"

class View;

/// Asks the server every few seconds how it is, and counts the answers that are missing. While the player has cards in
/// a round, balls must come too. All times are milliseconds of the process.
class ConnectionWatchdog : public Object {
public:
    static constexpr int BALL_WARNING_TIMEOUT = 5500;
    static constexpr int BALL_RECONNECT_TIMEOUT = 15000;

    /// Works in each frame of the game from now on.
    void initialize(View* game);
    void reset();

    void startBallTimer();
    void reportBall();
    void stopBallTimer();
    /// The server has told how it is.
    void reportPing() { --unansweredStatusRequests_; }

    /// Whether the player is being warned of a slow connection.
    bool warns() const { return warns_; }

private:
    void onFrame();
    void checkBalls(std::int64_t now);
    void checkStatus(std::int64_t now);
    void giveUp(const std::string& reason);
    void warn(bool slow);

    int unansweredStatusRequests_ = 0; // below 0 when others have asked too
    std::int64_t lastPingTimestamp_ = 0;
    bool hasDisconnect_ = false;
    bool needToCheckBallTimeout_ = false;
    std::int64_t lastBallTime_ = 0;
    bool warns_ = false;
};
