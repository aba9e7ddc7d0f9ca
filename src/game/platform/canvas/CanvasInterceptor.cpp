#include "game/platform/canvas/CanvasInterceptor.h"

#include "game/Constants.h"
#include "runtime/device/Device.h"

std::string CanvasInterceptor::getDeviceModel()
{
    return device.playerType + " " + device.version;
}

std::string CanvasInterceptor::getOS()
{
    return device.system;
}

double CanvasInterceptor::getScreenWidth()
{
    return Constants::STAGE_START_WIDTH;
}

double CanvasInterceptor::getScreenHeight()
{
    return Constants::STAGE_START_HEIGHT;
}
