#include "game/platform/PlatformServices.h"

#include "game/Constants.h"
#include "game/platform/canvas/CanvasFacebookManager.h"
#include "game/platform/canvas/CanvasInterceptor.h"
#include "game/platform/mobile/MobileFacebookManager.h"
#include "game/platform/mobile/MobileInterceptor.h"
#include "game/store/AmazonStore.h"
#include "game/store/AppleAppStore.h"
#include "game/store/FacebookStore.h"
#include "game/store/FakeStore.h"
#include "game/store/GooglePlayStore.h"
#include "runtime/core/shared.h"
#include "runtime/device/Device.h"

#include <regex>

namespace {

struct Services : Object {
    Ref<IInterceptor> interceptor;
    Ref<IFacebookManager> facebookManager;
};

template <class Canvas, class Mobile, class Service>
Service* getOrCreate(Ref<Service>& service)
{
    if (!service && PlatformServices::isCanvas())
        service = make<Canvas>();
    else if (!service)
        service = make<Mobile>();
    return service;
}

}

IInterceptor* PlatformServices::interceptor()
{
    return getOrCreate<CanvasInterceptor, MobileInterceptor>(shared<Services>()->interceptor);
}

IFacebookManager* PlatformServices::facebookManager()
{
    return getOrCreate<CanvasFacebookManager, MobileFacebookManager>(shared<Services>()->facebookManager);
}

IStore* PlatformServices::store()
{
    switch (platform()) {
    case protocol::SignInMessage::GOOGLE_PLAY:
        return GooglePlayStore::instance();
    case protocol::SignInMessage::AMAZON_APP_STORE:
        return AmazonStore::instance();
    case protocol::SignInMessage::APPLE_APP_STORE:
        return AppleAppStore::instance();
    default:
        return Constants::isLocalBuild() ? static_cast<IStore*>(FakeStore::instance())
                                         : FacebookStore::instance();
    }
}

bool PlatformServices::isAndroid()
{
    return device.version.starts_with("AND");
}

bool PlatformServices::isIOS()
{
    return device.version.starts_with("IOS");
}

bool PlatformServices::isSimulator()
{
    return device.playerType == "Desktop";
}

PlatformServices::Platform PlatformServices::platform()
{
    if (isAndroid())
        return Constants::isAmazonBuild() ? protocol::SignInMessage::AMAZON_APP_STORE
                                          : protocol::SignInMessage::GOOGLE_PLAY;
    return isIOS() ? protocol::SignInMessage::APPLE_APP_STORE : protocol::SignInMessage::FACEBOOK;
}

bool PlatformServices::supportsGuests()
{
    return isMobile() || Constants::isLocalBuild();
}

int PlatformServices::getIOSMajorVersion()
{
    static const std::regex version(R"((\d\.?){2,3})");
    std::smatch found;
    return std::regex_search(device.system, found, version) ? std::atoi(found.str().c_str()) : 0;
}
