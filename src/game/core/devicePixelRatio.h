// How small the screen's pixels are.
#pragma once
#include "game/platform/PlatformServices.h"
#include "runtime/device/Device.h"

/// On the web, how many of the screen's pixels are as wide as one of the page's: 1 on a monitor, about 3 on a phone. Multiply
/// distances that a finger moves by it. Always 1 on mobile devices, where the stage's units don't depend on the pixels.
inline double devicePixelRatio()
{
    return PlatformServices::isCanvas() ? device.dotsPerInch / Device::PAGE_DOTS_PER_INCH : 1;
}
