#include "game/Constants.h"

#include "runtime/device/Device.h"

bool Constants::isAmazonBuild()
{
    return device.edition == Edition::amazon;
}

bool Constants::isLocalBuild()
{
    return device.playerType == "StandAlone";
}
