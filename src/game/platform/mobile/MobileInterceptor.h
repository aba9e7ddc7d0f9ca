// The game on a handset.
#pragma once
#include "game/platform/IInterceptor.h"
#include "runtime/core/Object.h"

class MobileInterceptor : public Object, public IInterceptor {
public:
    std::string getDeviceModel() override;
    std::string getDeviceModelRaw() override;
    std::string getOS() override;
    bool isIphone() override;
    double getScreenWidth() override;
    double getScreenHeight() override;
    std::string_view deviceOrientation() override { return DeviceOrientation::ROTATED_LEFT; }
};
