#include "game/Constants.h"

#include "game/core/Settings.h"
#include "game/models/Player.h"
#include "game/platform/PlatformServices.h"
#include "runtime/device/Device.h"

namespace {

std::string hostAddress()
{
    return device.host.empty() ? "127.0.0.1" : device.host;
}

std::string webAddress()
{
    return "http://" + hostAddress() + ":9093";
}

// By platform code
constexpr std::array analyticsIds{"1", "2", "3", "4"};
constexpr std::array developersAnalyticsIds{"5", "6", "7", "8"};

}

bool Constants::isDevBuild()
{
    return device.edition == Edition::standalone;
}

bool Constants::isAmazonBuild()
{
    return device.edition == Edition::amazon;
}

bool Constants::isLocalBuild()
{
    return device.playerType == "StandAlone";
}

bool Constants::isDevFeaturesEnabled()
{
    return isDevBuild() || (Player::current() && Player::current()->isAdmin());
}

std::string Constants::PRIMARY_STATIC_HOST()
{
    return webAddress() + "/settings/";
}

std::string Constants::SECONDARY_STATIC_HOST()
{
    return webAddress() + "/settings/";
}

std::string Constants::TERTIARY_STATIC_HOST()
{
    return webAddress() + "/settings/";
}

std::string Constants::ANALYTICS_HOST()
{
    return webAddress();
}

std::string Constants::COLLECT_HOST()
{
    return webAddress();
}

std::string Constants::SOCIAL_HOST()
{
    return webAddress();
}

std::string Constants::AVATARS_URL()
{
    return webAddress() + "/assets-prod/";
}

std::string Constants::assetsURL()
{
    const std::string& folder = Settings::instance()->assetsFolderUrl();
    return folder.empty() ? webAddress() + "/assets/" : folder;
}

std::vector<std::string> Constants::LOG_VIEWER_HOSTS()
{
    return isDevBuild() ? std::vector{hostAddress()} : std::vector<std::string>();
}

const char* Constants::ANDROID_SETTINGS_FILENAME()
{
    return isAmazonBuild() ? AMAZON_SETTINGS_FILENAME : GOOGLE_PLAY_SETTINGS_FILENAME;
}

std::string Constants::analyticsAppId()
{
    const std::size_t platform = std::size_t(PlatformServices::platform()) - 1;
    return isDevBuild() ? developersAnalyticsIds[platform] : analyticsIds[platform];
}

const char* Constants::collectKey()
{
    return isDevBuild() ? "10000000000000000000000000000002" : "10000000000000000000000000000001";
}
