#include "game/platform/mobile/FCMMessaging.h"

#include "game/logging/sosTrace.h"
#include "game/platform/PlatformServices.h"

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
    service_->addEventListener(PushMessaging::TOKEN_REFRESHED, {this, &FCMMessaging::onToken});
    service_->addEventListener(PushMessaging::MESSAGE,
        {this, [](const std::string& message) { sosTrace("push message: " + message, SOSLog::DEBUG); }});
    service_->addEventListener(PushMessaging::TOKEN_FAILED,
        {this, [](const std::string& error) { sosTrace("onTokenReceived error: " + error, SOSLog::ERROR); }});
    service_->requestToken({this, &FCMMessaging::onToken});
}

void FCMMessaging::onToken(const std::string& token)
{
    if (token.empty())
        return;
    SOSLog::hide(token);
    sosTrace("token: " + token, SOSLog::DEBUG);
    pushToken_ = token;
}
