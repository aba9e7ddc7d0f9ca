#include "game/net/ConnectionWatchdog.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/GameManager.h"
#include "game/analytics/sessionEvents.h"
#include "game/core/Settings.h"
#include "game/features/round/GameScreen.h"
#include "game/logging/sosTrace.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/net/ConnectionManager.h"
#include "game/net/ServerConnection.h"
#include "game/session/ShowNoConnectionDialog.h"
#include "runtime/core/time.h"

namespace {

// Allowed numbers of unanswered status requests
constexpr int BEFORE_WARNING = 1;
constexpr int BEFORE_GIVING_UP = 4;

}

void ConnectionWatchdog::initialize(View* game)
{
    game->addEventListener(View::ENTER_FRAME, {this, &ConnectionWatchdog::onFrame});
    reset();
}

void ConnectionWatchdog::reset()
{
    stopBallTimer();
    unansweredStatusRequests_ = 0;
    lastPingTimestamp_ = uptime();
    hasDisconnect_ = false;
}

void ConnectionWatchdog::startBallTimer()
{
    needToCheckBallTimeout_ = true;
    reportBall();
}

void ConnectionWatchdog::reportBall()
{
    lastBallTime_ = uptime();
}

void ConnectionWatchdog::stopBallTimer()
{
    needToCheckBallTimeout_ = false;
    warn(false);
}

void ConnectionWatchdog::onFrame()
{
    const std::int64_t now = uptime();
    if (needToCheckBallTimeout_)
        checkBalls(now);
    checkStatus(now);
    gameManager()->giftsModel()->callIncomingItems();
}

void ConnectionWatchdog::checkBalls(std::int64_t now)
{
    const std::int64_t gap = now - lastBallTime_;
    if (gap <= BALL_RECONNECT_TIMEOUT)
        return warn(gap > BALL_WARNING_TIMEOUT);
    giveUp("last ball timeout exceed: " + std::to_string(gap));
    stopBallTimer();
}

void ConnectionWatchdog::checkStatus(std::int64_t now)
{
    const Ref<ServerConnection> connection = ServerConnection::current();
    if (now - lastPingTimestamp_ > Constants::REQUEST_SERVER_STATUS_INTERVAL_MILLIS && connection
        && connection->connected()) {
        connection->sendMessage(protocol::RequestServerStatusMessage());
        lastPingTimestamp_ = now;
        ++unansweredStatusRequests_;
    }
    if (unansweredStatusRequests_ > BEFORE_GIVING_UP && !gameManager()->deactivated()) {
        sosTrace("Too many status requests unanswered, reconnecting", SOSLog::ERROR);
        giveUp("Too many status requests unanswered: " + std::to_string(unansweredStatusRequests_));
        ConnectionManager::instance()->stopTimer();
        unansweredStatusRequests_ = 0;
        hasDisconnect_ = false; // giving up does not count as a restored connection
    }

    const bool slow = unansweredStatusRequests_ > BEFORE_WARNING;
    warn(slow);
    if (hasDisconnect_ && !slow)
        gameManager()->dispatchEvent(GameManager::EVENT_CONNECTION_RESTORED);
    hasDisconnect_ = slow;
}

void ConnectionWatchdog::giveUp(const std::string& reason)
{
    // A signed-in player returns to the same server, which may hold their cards.
    if (const Game* game = Game::current(); game && !game->isSignInComplete())
        Settings::instance()->avoidLastServer();
    make<ShowNoConnectionDialog>(DDNAReconnectShownEvent::WATCHDOG, reason)->execute();
}

void ConnectionWatchdog::warn(bool slow)
{
    warns_ = slow;
    const GameScreen* screen = GameScreen::current();
    if (screen && slow)
        screen->controller()->showConnectionWarning();
    else if (screen)
        screen->controller()->hideConnectionWarning();
}
