#include "game/net/createSignature.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/logging/SystemInfo.h"
#include "game/models/Player.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "runtime/core/time.h"
#include "runtime/device/Device.h"

namespace {

std::string megabytes(std::int64_t bytes)
{
    std::array<char, 32> text;
    std::snprintf(text.data(), text.size(), "%.1f", double(bytes) / (1 << 20));
    return text.data();
}

std::string boolText(bool value)
{
    return value ? "true" : "false";
}

}

std::string createSignature()
{
    const Player* player = Player::current();
    const GameManager& manager = *gameManager();
    IInterceptor& interceptor = *PlatformServices::interceptor();
    std::string text = "platform=" + std::to_string(PlatformServices::platform());
    if (player)
        text += ", id: " + std::to_string(player->playerId());
    text += ", time=" + std::to_string(uptime());
    text += ", game version: " + manager.getVersionString();
    text += ", ui: " + Game::pathHistory();
    text += ", dialogs: " + DialogsManager::logHistory();
    text += ", level:" + (player ? std::to_string(player->xpLevel()) : "-");
    text += ", device: " + interceptor.getDeviceModelRaw();
    text += ", on: " + interceptor.getOS();
    text += ", ram: " + megabytes(Device::memoryInUse());
    text += ", active=" + boolText(!manager.deactivated());
    text += ", player version: " + device.version;
    text += ", player type: " + device.playerType;
    text += ", debug player: " + boolText(Device::debug());
    text += ", OS: " + device.system;
    if (PlatformServices::isCanvas())
        text += ", browser: " + SystemInfo::getBrowserName();
    text += ", cpu: " + device.processor;
    text += ", driver : " + SystemInfo::getDriverInfo();
    return text;
}
