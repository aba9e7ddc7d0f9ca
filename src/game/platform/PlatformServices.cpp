#include "game/platform/PlatformServices.h"

#include "game/Constants.h"
#include "game/platform/canvas/CanvasInterceptor.h"
#include "game/platform/mobile/MobileInterceptor.h"
#include "runtime/core/shared.h"
#include "runtime/device/Device.h"

#include <regex>

namespace {

struct Services : Object {
    Ref<IInterceptor> interceptor;
};

}

IInterceptor* PlatformServices::interceptor()
{
    Ref<IInterceptor>& only = shared<Services>()->interceptor;
    if (!only && isCanvas())
        only = make<CanvasInterceptor>();
    else if (!only)
        only = make<MobileInterceptor>();
    return only;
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

int PlatformServices::getIOSMajorVersion()
{
    static const std::regex version(R"((\d\.?){2,3})");
    std::smatch found;
    return std::regex_search(device.system, found, version) ? std::atoi(found.str().c_str()) : 0;
}
