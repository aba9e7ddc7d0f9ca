#include "game/platform/mobile/MobileInterceptor.h"

#include "game/platform/PlatformServices.h"
#include "game/utils/IPhoneModelDecoder.h"
#include "runtime/device/Device.h"

std::string MobileInterceptor::getDeviceModel()
{
    return PlatformServices::isIOS() ? IPhoneModelDecoder::decode(device.model) : device.model;
}

std::string MobileInterceptor::getDeviceModelRaw()
{
    return device.model;
}

std::string MobileInterceptor::getOS()
{
    return device.systemName + " " + device.systemVersion;
}

bool MobileInterceptor::isIphone()
{
    return device.model.find("iPhone") != std::string::npos;
}

double MobileInterceptor::getScreenWidth()
{
    return device.screenWidth;
}

double MobileInterceptor::getScreenHeight()
{
    return device.screenHeight;
}
