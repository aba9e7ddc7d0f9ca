// Detects an unresponsive game server.
#pragma once
#include "runtime/core/Object.h"

class View;

/// Requests the server status every few seconds and counts missing replies. If several are missing, the slow connection
/// warning appears; if still more are missing, the session ends with the no-connection dialog. While the player has
/// cards in a round, the watchdog also checks the time since the last ball. All times are in milliseconds of uptime.
class ConnectionWatchdog : public Object {
public:
    /// After this time without a ball, the slow connection warning appears, unless the server still answers the status
    /// requests.
    static constexpr int BALL_WARNING_TIMEOUT = 5500;
    /// After this time without a ball, the session ends with the no-connection dialog.
    static constexpr int BALL_RECONNECT_TIMEOUT = 15000;

    /// Starts checking on each frame of `game`.
    void initialize(View* game);
    /// Clears the count of missing replies and stops the check for overdue balls. Called before connecting again.
    void reset();

    // These start and stop the check for overdue balls, and record that a ball has arrived.
    void startBallTimer();
    void stopBallTimer();
    void reportBall();

    /// Records a status reply.
    void reportPing() { --unansweredStatusRequests_; }

    /// Whether the slow connection warning is showing.
    bool warns() const { return warns_; }

private:
    void onFrame();
    void checkBalls(std::int64_t now);
    void checkStatus(std::int64_t now);
    void giveUp(const std::string& reason);
    void warn(bool slow);

    int unansweredStatusRequests_ = 0; // negative if other code has also requested the status
    std::int64_t lastPingTimestamp_ = 0; // when the status was last requested
    bool hasDisconnect_ = false; // despite the name, whether the last status check found a slow connection
    bool needToCheckBallTimeout_ = false;
    std::int64_t lastBallTime_ = 0;
    bool warns_ = false;
};
