#include "game/session/LoadSettingsFile.h"

#include "game/Constants.h"
#include "game/platform/PlatformServices.h"
#include "runtime/core/time.h"

namespace {

constexpr int MINIMUM_PROGRESS = 500; // bytes within the timeout

std::string fileName()
{
    const std::string name = PlatformServices::isAndroid() ? Constants::ANDROID_SETTINGS_FILENAME()
        : PlatformServices::isIOS()                        ? Constants::IOS_SETTINGS_FILENAME
                                                           : Constants::FACEBOOK_SETTINGS_FILENAME;
    return name + (Constants::isDevBuild() ? "-dev" : "") + ".json";
}

}

void LoadSettingsFile::startExecution()
{
    request_ = make<HttpRequest>(staticHost_ + fileName() + "?time=" + std::to_string(wallTime()));
    request_->setIdleTimeout(Constants::NETWORK_REQUEST_TIMEOUT_MILLIS, MINIMUM_PROGRESS);
    request_->get({this, &LoadSettingsFile::onAnswer});
}

void LoadSettingsFile::stopInternal()
{
    if (request_)
        request_->cancel();
}

void LoadSettingsFile::onAnswer(HttpAnswer& answer)
{
    data_ = std::move(answer.body);
    errorMessage_ = answer.error;
    answer.complete() ? finish() : fail();
}
