#include "game/analytics/DDNAEvent.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/analyticsMuted.h"
#include "game/analytics/randomWords.h"
#include "game/logging/sosTrace.h"
#include "game/models/Player.h"
#include "game/models/room/Room.h"
#include "game/platform/PlatformServices.h"
#include "runtime/core/stackTrace.h"

namespace {

struct FieldMatch {
    std::string_view inHouse, thirdParty;
    bool isMaster;
};

constexpr std::array fieldMatch{
    FieldMatch{"eventType", "eventName", true},
    FieldMatch{"playerId", "userID", true},
    FieldMatch{"sessionUUID", "sessionID", true},
    FieldMatch{"timestamp", "eventTimestamp", true},
    FieldMatch{"deviceId", "deviceID", false},
    FieldMatch{"sessionTime", "sessionTime", false},
};

const char* platformName()
{
    switch (PlatformServices::platform()) {
    case protocol::SignInMessage::GOOGLE_PLAY:
        return "ANDROID";
    case protocol::SignInMessage::AMAZON_APP_STORE:
        return "AMAZON";
    case protocol::SignInMessage::APPLE_APP_STORE:
        return "IOS_MOBILE";
    case protocol::SignInMessage::FACEBOOK:
        return "FACEBOOK";
    }
    return "UNKNOWN";
}

}

DDNAEvent::DDNAEvent(std::string_view name, const std::vector<Value::Member>& params,
    std::vector<std::string_view> excludeFields)
    : excludeFields_(std::move(excludeFields))
{
    if (analyticsMuted)
        return;
    const Player* player = Player::current();
    addMasterField("eventName", name);
    addMasterField("eventUUID", randomWords(4));
    addMasterField("sessionID", gameManager()->analyticsManager()->ddnaSessionUUID());
    addMasterField("userID", player ? std::to_string(player->playerId()) : "-1");
    addParamsField("platform", platformName());
    addParamsField("userLevel", player ? Value(player->xpLevel()) : -1);
    addParamsField("userXP", player ? Value(player->xpCount()) : -1);
    for (const auto& [key, value] : params)
        addParamsField(key, value);
}

DDNAEvent& DDNAEvent::addParamsField(std::string_view key, const Value& value)
{
    if (std::ranges::find(excludeFields_, key) != excludeFields_.end())
        return *this;
    if (value.isPresent())
        params_.set(key, value);
    else
        sosTrace("DDNAEvent got null value for " + std::string(key) + ": " + stackTrace(), SOSLog::ERROR);
    return *this;
}

DDNAEvent& DDNAEvent::addMasterField(std::string_view key, const Value& value)
{
    contents_.set(key, value);
    return *this;
}

DDNAEvent& DDNAEvent::addField(std::string_view key, const Value& value)
{
    const auto match = std::ranges::find(fieldMatch, key, &FieldMatch::inHouse);
    if (match == fieldMatch.end())
        return addParamsField(key, value);
    return match->isMaster ? addMasterField(match->thirdParty, value)
                           : addParamsField(match->thirdParty, value);
}

DDNAEvent& DDNAEvent::addRoundID()
{
    return addParamsField("matchID", Room::current() ? Room::current()->roundID() : Room::UNKNOWN_ROUND_ID);
}
