#include "game/logging/SystemInfo.h"

#include "game/platform/canvas/pageBridge.h"
#include "runtime/device/Device.h"
#include "runtime/drawing/GlRenderer.h"

namespace {

std::string askBrowser(std::string_view property)
{
    const Value navigator = pageBridge()->call("navigator");
    return navigator.isObject() ? navigator[property].toText() : "Not available";
}

}

std::string SystemInfo::getDriverInfo()
{
    const GlRenderer* renderer = GlRenderer::current();
    return renderer ? renderer->driver() : "not initialised";
}

std::string SystemInfo::getUserAgentString()
{
    return askBrowser("userAgent");
}

std::string SystemInfo::getBrowserName()
{
    return askBrowser("appName");
}

std::string SystemInfo::getBrowserVersion()
{
    return askBrowser("version");
}

bool SystemInfo::canUseAtfTextures()
{
    constexpr std::string_view digits = "0123456789";
    std::array<int, 2> version{}; // major and minor
    std::string_view rest = device.version;
    for (int& number : version) {
        rest.remove_prefix(std::min(rest.find_first_of(digits), rest.size()));
        if (rest.empty())
            return false;
        number = std::atoi(std::string(rest).c_str());
        rest.remove_prefix(std::min(rest.find_first_not_of(digits), rest.size()));
    }
    return version >= std::array{11, 4};
}
