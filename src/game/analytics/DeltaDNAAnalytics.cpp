#include "game/analytics/DeltaDNAAnalytics.h"

#include "game/Constants.h"
#include "game/analytics/inHouseEvents.h"
#include "game/analytics/progressEvents.h"
#include "game/analytics/sessionEvents.h"
#include "game/core/Settings.h"
#include "game/logging/sosTrace.h"
#include "game/models/Player.h"
#include "runtime/display/View.h"
#include "runtime/net/HttpRequest.h"
#include "runtime/storage/json.h"

namespace {

bool isSendingAllowed()
{
    return Settings::instance()->ddnaLoggingEnabled() && !Constants::COLLECT_HOST().empty()
        && Player::current() && (Constants::isDevBuild() || !Player::current()->isAdmin());
}

/// Redacts attribution events to their name, since they contain link data.
Value forLog(const Value& event)
{
    return event["eventName"].toText() == "appsFlyerAttribution" ? event["eventName"] : event;
}

}

void DeltaDNAAnalytics::setFrameListener(View* game)
{
    game->addEventListener(View::ENTER_FRAME, {this, &DeltaDNAAnalytics::sendOut});
}

void DeltaDNAAnalytics::sendEvent(const DDNAEvent& event)
{
    if (isSendingAllowed())
        queue_.push_back(event.getContents());
}

void DeltaDNAAnalytics::sendCommodityAddedEventCopy(const CommodityAddedEvent& event)
{
    if (event.commodityQuantity != 0)
        sendEvent(DDNACommodityChangeEvent(event));
}

void DeltaDNAAnalytics::sendInstallConversationData(const std::string& data)
{
    if (installDataSent_ || !Player::current() || data.empty())
        return;
    const Value values = tryParseJson(data);
    if (const std::optional<DDNAEvent> event = DDNAAppsflyerDataEvent(values)) {
        sendEvent(*event);
        installDataSent_ = true;
        return;
    }
    std::string names; // logs names only, as link data is private
    for (const Value::Member& each : values.members())
        names += " " + each.name;
    sosTrace("Invalid install data" + names, SOSLog::WARNING);
}

void DeltaDNAAnalytics::sendOut()
{
    if (queue_.empty())
        return;
    const auto body = [](const std::vector<Value>& events) {
        return Value::object({{"eventList", Value::list(events)}});
    };
    make<HttpRequest>(Constants::COLLECT_HOST() + "/collect/api/" + Constants::collectKey() + "/bulk")
        ->post(jsonBody(jsonText(body(queue_))));
    std::ranges::transform(queue_, queue_.begin(), forLog);
    sosTrace("request.data : ", body(std::exchange(queue_, {})));
}
