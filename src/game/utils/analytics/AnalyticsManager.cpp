#include "game/utils/analytics/AnalyticsManager.h"

#include "game/GameManager.h"
#include "game/models/Player.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "game/sosTrace.h"
#include "game/utils/analytics/AnalyticsEvent.h"
#include "game/utils/analytics/DDNAEvent.h"
#include "runtime/core/random.h"
#include "runtime/storage/digest.h"

namespace {

constexpr std::size_t LONGEST_SESSION_ID = 72;

std::string drawSessionID()
{
    std::string id = base64(PlatformServices::interceptor()->deviceId());
    for (int i = 0; i < 8; ++i) {
        std::array<char, 9> digits;
        std::snprintf(digits.data(), digits.size(), "%x", toUint32(chance() * 0xffffffff));
        id += digits.data();
    }
    id.resize(std::min(id.size(), LONGEST_SESSION_ID));
    return id;
}

}

AnalyticsManager::AnalyticsManager()
{
    resetSessionID();
    resetDDNASessionID();
}

void AnalyticsManager::sendEvent(const AnalyticsEvent& event)
{
    sosTrace("AnalyticsManager.sendEvent", event.getContents(), SOSLog::INFO);
}

void AnalyticsManager::sendCommodityAddedEvent(
    const std::string& commodityType, std::int32_t quantity, const std::string& source)
{
    if (source.empty())
        sosTrace("No CAE source", SOSLog::WARNING);
    sosTrace("commodityAddedEvent", commodityType, quantity, source, SOSLog::INFO);
}

void AnalyticsManager::sendLevelUpEvent(std::int32_t level)
{
    sosTrace("levelUp", level, SOSLog::INFO);
}

void AnalyticsManager::sendPlayerStateEvent(const Player& player)
{
    sosTrace(
        "playerStateEvent", player.cashCount(), gameManager()->powerupModel()->powerupsTotal(), SOSLog::INFO);
}

void AnalyticsManager::sendDeltaDNAEvent(const DDNAEvent& event)
{
    if (Player::current() && !Player::current()->isAdmin())
        sosTrace(event.name(), event.params(), SOSLog::INFO);
}

void AnalyticsManager::sendInstallConversationData(const std::string&)
{
    sosTrace("installConversationData", SOSLog::INFO); // a link's values are nobody's business
}

void AnalyticsManager::resetSessionID()
{
    sessionUUID_ = drawSessionID();
}

void AnalyticsManager::resetDDNASessionID()
{
    ddnaSessionUUID_ = drawSessionID();
}
