/*
 * Queues events for the in-house service, posts them in batches and passes some on to DeltaDNA.
 * sendEvent adds the context at the moment of the call and queues the contents; sendOutEvents, run
 * by the one-second callback or by sendUnsent, empties the queue into a single request. A batch
 * that fails to arrive is logged and not queued again. While analyticsMuted is set, sendEvent
 * queues nothing.
 */
#include "game/analytics/AnalyticsManager.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/GameManager.h"
#include "game/analytics/DeltaDNAAnalytics.h"
#include "game/analytics/analyticsMuted.h"
#include "game/analytics/inHouseEvents.h"
#include "game/analytics/progressEvents.h"
#include "game/analytics/randomWords.h"
#include "game/features/round/GameScreen.h"
#include "game/logging/sosTrace.h"
#include "game/models/Player.h"
#include "game/net/TimeService.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/SharedObjectManager.h"
#include "runtime/core/stackTrace.h"
#include "runtime/core/time.h"
#include "runtime/net/HttpRequest.h"
#include "runtime/storage/digest.h"
#include "runtime/storage/json.h"

namespace {

constexpr std::size_t MAX_SESSION_ID_LENGTH = 72;
constexpr std::size_t MAX_DEVICE_PART_LENGTH = 48; // the rest varies between sessions

constexpr std::string_view CANVAS_DEVICE_ID = "canvasDeviceId";

std::string generateSessionID()
{
    const std::string device = base64(PlatformServices::interceptor()->deviceId());
    // At most 48 characters come from the device, so at least 24 of the 72 are left for the random
    // words; a shorter device part leaves them more room.
    return (device.substr(0, MAX_DEVICE_PART_LENGTH) + randomWords(8)).substr(0, MAX_SESSION_ID_LENGTH);
}

/// Returns the device id. A browser has none, so one is generated and persisted.
Value deviceId()
{
    if (PlatformServices::isMobile())
        return PlatformServices::interceptor()->deviceId();
    SharedObjectManager* storage = SharedObjectManager::instance();
    // An id is generated only if none is stored, so later sessions find the same one.
    if (!storage->getSharedProperty(CANVAS_DEVICE_ID).isPresent())
        storage->setSharedProperty(CANVAS_DEVICE_ID, generateSessionID());
    return storage->getSharedProperty(CANVAS_DEVICE_ID);
}

/// Returns the name of the player's current location in the game.
const char* location()
{
    const Game* game = Game::current();
    if (!game || !game->currentScreen())
        return "Unknown state";
    // Another kind of screen gives null here and falls through to the loading check.
    if (const GameScreen* screen = game->gameScreen())
        return screen->state() == GameScreen::STATE_IN_GAME ? "In-game"
            : screen->state() == GameScreen::STATE_PRE_GAME ? "Pre-game"
                                                            : "Unknown GameScreen state";
    return game->currentScreen()->isLoadingScreen() ? "Loading" : "Unknown state";
}

}

AnalyticsManager::AnalyticsManager() : deltaDNAAnalytics_(make<DeltaDNAAnalytics>())
{
    resetSessionID();
    resetDDNASessionID();
    TimeService::addOneSecondCallback({this, &AnalyticsManager::sendOutEvents});
}

AnalyticsManager::~AnalyticsManager() = default;

void AnalyticsManager::sendEvent(AnalyticsEvent event)
{
    // Checked before the context is added, because that step may generate and store a device id.
    if (analyticsMuted)
        return;
    populateEventWithContext(event);
    queue_.push_back(event.getContents());
}

void AnalyticsManager::populateEventWithContext(AnalyticsEvent& event) const
{
    const std::string& socialId = gameManager()->facebookId();
    event.addField("sessionUUID", sessionUUID_);
    event.addField("deviceId", deviceId());
    // The first events are sent before the server's time is known.
    event.addField("timestamp", TimeService::instance()->currentServerTime().value_or(wallTime()));
    // In seconds, so an uptime of 1500 ms is sent as 1.5. It counts from the start of the process,
    // and resetSessionID does not restart it.
    event.addField("sessionTime", double(uptime()) / 1000);
    // An unknown social id is sent as an explicit null, whereas playerId is left out altogether
    // while there is no player.
    event.addField("socialId", socialId.empty() ? Value(nullptr) : Value(socialId));
    event.addField("version", gameManager()->getVersionString());
    event.addField("context",
        Value::object({{"firstSession", gameManager()->firstSession()}, {"location", location()}}));
    if (const Player* player = Player::current())
        event.addField("playerId", player->playerId());
}

void AnalyticsManager::sendOutEvents()
{
    if (queue_.empty())
        return;
    std::ranges::reverse(queue_); // the service expects the newest event first
    // The exchange leaves an empty queue behind, so events that arrive during the request go into
    // the next batch and none is sent twice.
    const std::string body = jsonText(Value::list(std::exchange(queue_, {})));
    const std::string host = Constants::ANALYTICS_HOST();
    // Without a host the batch is dropped, as the queue has already been emptied; this keeps it
    // from growing without end.
    if (host.empty())
        return;
    make<HttpRequest>(host + "/api/clients/" + Constants::analyticsAppId() + "/events")
        ->post(jsonBody(body), {this, [](HttpAnswer& answer) {
        if (answer.complete())
            sosTrace("AnalyticsManager: events delivered", SOSLog::INFO);
        else
            sosTrace("AnalyticsManager: events lost: " + answer.error, SOSLog::ERROR);
    }});
    sosTrace("AnalyticsManager.sendOutEvents:\n" + body, SOSLog::INFO);
}

void AnalyticsManager::sendPlayerStateEvent(const Player& player)
{
    sendEvent(PlayerStateEvent(player));
}

void AnalyticsManager::sendCommodityAddedEvent(
    CommodityType type, std::int32_t quantity, const std::string& source, const std::string& subType)
{
    // sendEvent checks this too, but the DeltaDNA copy below is sent directly, and a muted run
    // should not log the warning either.
    if (analyticsMuted)
        return;
    // A missing source is only logged, with the stack trace to find the caller; the event is still
    // sent.
    if (source.empty())
        sosTrace("No CAE source", stackTrace(), SOSLog::WARNING);
    const CommodityAddedEvent event(type, quantity, source, subType);
    // sendEvent fills in its own copy, so the event handed to DeltaDNA on the next line carries no
    // context fields.
    sendEvent(event);
    deltaDNAAnalytics_->sendCommodityAddedEventCopy(event);
}

void AnalyticsManager::sendTutorialEvent(const std::string& type, const Value& value)
{
    AnalyticsEvent event("tutorialEvent", {{"type", type}});
    // An absent value is left out of the in-house event, while the DeltaDNA event receives it as
    // it is.
    if (value.isPresent())
        event.addField("value", value);
    sendEvent(event);
    sendDeltaDNAEvent(DDNATutorialEvent(type, value));
}

void AnalyticsManager::sendUnsent()
{
    // Sends both services' events now instead of waiting for the next one-second callback.
    sendOutEvents();
    deltaDNAAnalytics_->sendOut();
}

void AnalyticsManager::sendDeltaDNAEvent(const DDNAEvent& event)
{
    if (!analyticsMuted)
        deltaDNAAnalytics_->sendEvent(event);
}

void AnalyticsManager::sendInstallConversationData(const std::string& data)
{
    deltaDNAAnalytics_->sendInstallConversationData(data);
}

void AnalyticsManager::resetSessionID()
{
    // Events already queued keep the id they were given in populateEventWithContext. The DeltaDNA
    // session id is separate and stays unchanged.
    sessionUUID_ = generateSessionID();
}

void AnalyticsManager::resetDDNASessionID()
{
    ddnaSessionUUID_ = generateSessionID();
}
