#include "game/platform/mobile/FCMMessaging.h"

#include "game/logging/sosTrace.h"
#include "game/platform/PlatformServices.h"
#include "runtime/storage/json.h"

namespace {

struct Result {
    int code;
    const char* name;
};

constexpr int SUCCESS = 0;

constexpr std::array results{
    Result{SUCCESS, "SUCCESS"},
    Result{1, "SERVICE_MISSING"},
    Result{2, "SERVICE_VERSION_UPDATE_REQUIRED"},
    Result{3, "SERVICE_DISABLED"},
    Result{9, "SERVICE_INVALID"},
    Result{18, "SERVICE_UPDATING"},
};

void logMessage(const std::string& message)
{
    sosTrace(message, SOSLog::DEBUG);
    for (const Value::Member& each : tryParseJson(message).members())
        sosTrace(each.name + " = " + each.value.toText(), SOSLog::DEBUG);
}

}

FCMMessaging::FCMMessaging(Callback<const std::string&> onInstallationId, std::string previousToken)
    : onInstallationId_(std::move(onInstallationId)), pushToken_(std::move(previousToken))
{
    if (PlatformServices::isAndroid())
        service_->checkAvailability({this, &FCMMessaging::onAvailability});
    else
        onAvailability(SUCCESS);
}

void FCMMessaging::onAvailability(int result)
{
    const auto known = std::ranges::find(results, result, &Result::code);
    if (known != results.end())
        sosTrace(std::string("checkGoogleAvailability result = ") + known->name, SOSLog::DEBUG);
    if (result != SUCCESS)
        return;
    initFCM();
    service_->requestInstanceId(onInstallationId_);
}

void FCMMessaging::initFCM()
{
    service_->addEventListener(PushMessaging::TOKEN_REFRESHED,
        {this, [this](const std::string& token) { setToken("onTokenRefresh = ", token); }});
    service_->addEventListener(
        PushMessaging::MESSAGE, {this, [](const std::string& message) { logMessage(message); }});
    service_->addEventListener(PushMessaging::TOKEN_FAILED,
        {this, [](const std::string& error) { sosTrace("onTokenReceived error: " + error, SOSLog::ERROR); }});
    service_->addEventListener(
        PushMessaging::TOPIC_SUBSCRIBED, {this, [](const PushMessaging::TopicSubscription& answer) {
        sosTrace(
            "subscribe to topic " + answer.topic + ": " + (answer.success ? "true" : "false"), SOSLog::DEBUG);
    }});
    service_->requestToken({this, [this](const std::string& token) { setToken("token: ", token); }});
}

void FCMMessaging::setToken(const char* logLabel, const std::string& token)
{
    if (token.empty())
        return;
    SOSLog::hide(token);
    sosTrace(logLabel + token, SOSLog::DEBUG);
    pushToken_ = token;
}
