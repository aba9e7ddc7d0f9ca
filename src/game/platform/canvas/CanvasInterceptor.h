// The game within a web page, and on the developers' desktops.
#pragma once
#include "game/platform/IInterceptor.h"
#include "runtime/core/Object.h"

class CanvasInterceptor : public Object, public IInterceptor {
public:
    std::string getDeviceModel() override;
    std::string getDeviceModelRaw() override { return getDeviceModel(); }
    std::string getOS() override;
    double getScreenWidth() override;
    double getScreenHeight() override;
};
