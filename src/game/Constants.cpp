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

/// Returns the deployment's address, or else that of the local host with the given path, if the game uses it.
std::string orLocal(const std::string& address, const char* path = "")
{
    return address.empty() && deployment.usesLocalHost ? "http://" + hostAddress() + ":9093" + path : address;
}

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
    return orLocal(deployment.primaryStaticHost, "/settings/");
}

std::string Constants::SECONDARY_STATIC_HOST()
{
    return orLocal(deployment.secondaryStaticHost, "/settings/");
}

std::string Constants::TERTIARY_STATIC_HOST()
{
    return orLocal(deployment.tertiaryStaticHost, "/settings/");
}

std::string Constants::ANALYTICS_HOST()
{
    return orLocal(deployment.analyticsHost);
}

std::string Constants::COLLECT_HOST()
{
    return orLocal(deployment.collectHost);
}

std::string Constants::SOCIAL_HOST()
{
    return orLocal(deployment.socialHost);
}

std::string Constants::AVATARS_URL()
{
    return orLocal(deployment.avatarsUrl, "/assets-prod/");
}

std::string Constants::assetsURL()
{
    const std::string& folder = Settings::instance()->assetsFolderUrl();
    return folder.empty() ? orLocal(deployment.assetsUrl, "/assets/") : folder;
}

std::vector<std::string> Constants::LOG_VIEWER_HOSTS()
{
    std::vector<std::string> hosts;
    if (isDevBuild())
        hosts = {"localhost", hostAddress()};
    return hosts;
}

const char* Constants::ANDROID_SETTINGS_FILENAME()
{
    return isAmazonBuild() ? AMAZON_SETTINGS_FILENAME : GOOGLE_PLAY_SETTINGS_FILENAME;
}

std::string Constants::analyticsAppId()
{
    constexpr std::array platformKeys{"android", "amazon", "ios", "fb"}; // by platform code
    const std::string key = platformKeys.at(std::size_t(PlatformServices::platform()) - 1);
    return deployment.analyticsIds.at(isDevBuild() ? key + "Dev" : key);
}

std::string Constants::collectKey()
{
    return isDevBuild() ? deployment.collectKeyDev : deployment.collectKey;
}
