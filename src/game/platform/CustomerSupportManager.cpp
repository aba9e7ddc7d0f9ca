#include "game/platform/CustomerSupportManager.h"

#include "game/Constants.h"
#include "game/GameManager.h"
#include "game/core/StringUtils.h"
#include "game/models/Player.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "runtime/device/Sheet.h"
#include "runtime/device/openAddress.h"
#include "runtime/net/address.h"

namespace {

constexpr const char* SUBJECT_TEMPLATE = "[Pellora Bingo] issue from player: {0}";
constexpr const char* BODY_TEMPLATE =
    "\n"
    "[Please describe what happened here]\n"
    "\n"
    "\n"
    "\n"
    "Please leave following information intact as it helps us diagnose your issue\n"
    "------------\n"
    "version: {0}\n"
    "player_id: {1}\n"
    "os: {2}\n"
    "model: {3}";

}

void CustomerSupportManager::openMailto()
{
    IInterceptor* interceptor = PlatformServices::interceptor();
    const std::string player = Player::playerId("");
    const std::string subject = StringUtils::substitute(SUBJECT_TEMPLATE, player);
    const std::string body = StringUtils::substitute(BODY_TEMPLATE, gameManager()->getVersionString(), player,
        interceptor->getOS(), interceptor->getDeviceModel());
    const std::string address = Constants::SUPPORT_ADDRESS();
    if (!openAddress(
            "mailto:" + address + "?subject=" + percentEncode(subject) + "&body=" + percentEncode(body),
            true))
        Sheet::notify(
            "No mail program", "Please write to " + address + " and mention your player id, " + player + ".");
}
