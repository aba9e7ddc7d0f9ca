#include "game/platform/canvas/CanvasInterceptor.h"

#include "game/Constants.h"
#include "game/GameManager.h"
#include "game/platform/IFacebookManager.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/canvas/HttpCookies.h"
#include "game/platform/canvas/pageScreenshot.h"
#include "runtime/device/Device.h"
#include "runtime/display/Stage.h"

const std::optional<std::string>& CanvasInterceptor::Cookie::read()
{
    if (!std::exchange(known, true))
        text = HttpCookies::getCookie(name);
    return text;
}

void CanvasInterceptor::Cookie::write(const std::string& newText)
{
    known = true;
    text = newText;
    HttpCookies::setCookie(name, newText);
}

bool CanvasInterceptor::isOn(Cookie& cookie)
{
    return cookie.read() != "false";
}

void CanvasInterceptor::setOn(Cookie& cookie, bool on)
{
    cookie.write(on ? "true" : "false");
}

std::optional<std::string> CanvasInterceptor::currentRoomTypeName()
{
    return room_.read().value_or("farm");
}

void CanvasInterceptor::setCurrentRoomTypeName(const std::optional<std::string>& name)
{
    if (name && !name->empty())
        room_.write(*name);
}

std::string CanvasInterceptor::deviceId()
{
    return PlatformServices::facebookManager()->facebookId();
}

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
    const Stage* stage = gameManager()->stage();
    return stage ? stage->screenWidth() : Constants::STAGE_START_WIDTH;
}

double CanvasInterceptor::getScreenHeight()
{
    const Stage* stage = gameManager()->stage();
    return stage ? stage->screenHeight() : Constants::STAGE_START_HEIGHT;
}

std::string CanvasInterceptor::exportScreenshot()
{
    return pageScreenshot([] { return gameManager()->stage()->screenshot(); });
}

std::string CanvasInterceptor::exportScreenshotHalfSized()
{
    return pageScreenshot([] { return halved(gameManager()->stage()->screenshot()); });
}
