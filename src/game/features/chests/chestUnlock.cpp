#include "game/features/chests/chestUnlock.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/progressEvents.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/net/TimeService.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/PushData.h"

namespace {

constexpr int CHEST_IDLE_PUSH_ID = 20;
constexpr std::int64_t IDLE_PUSH_DELAY = 7200; // seconds after the chest is ready

void scheduleNotifications(const ChestData& chest)
{
    const PushData* texts = gameManager()->pushData();
    const std::int64_t readyTime = chest.openTimestamp() + chest.openTimeout();
    IInterceptor* platform = PlatformServices::interceptor();
    platform->sendLocalNotification(texts->getChestOpenedPush(), readyTime, PushData::PUSH_TITLE,
        PushData::CHEST_PUSH_ID + chest.index());
    platform->sendLocalNotification(texts->getChestOpenedIdlePush(), readyTime + IDLE_PUSH_DELAY,
        PushData::PUSH_TITLE, CHEST_IDLE_PUSH_ID + chest.index());
}

/// The timer can run out while the popup still offers the rush. getCurrentOpenPrice() then returns the full price,
/// although the chest is ready.
bool rushCostsNothing(const ChestData& chest)
{
    return isFreeTutorialChest(chest) || chest.isReadyToOpen();
}

}

void startChestUnlock(ChestData& chest)
{
    chest.setOpenTimestamp(TimeService::serverTime());
    scheduleNotifications(chest);
    TutorialManager* tutorial = gameManager()->tutorialManager();
    const bool becomesFree = !tutorial->isChestFreeOpenStepPassed();
    if (becomesFree)
        tutorial->setChestFreeOpenId(chest.seed());
    ChestsData* chests = gameManager()->chestsData();
    gameManager()->analyticsManager()->sendDeltaDNAEvent(
        DDNAChestTimerStartedEvent(chest, chests->chests(), becomesFree));
    chests->sendDataToServer();
}

void cancelChestNotifications(const ChestData& chest)
{
    for (const int firstId : {PushData::CHEST_PUSH_ID, CHEST_IDLE_PUSH_ID})
        PlatformServices::interceptor()->cancelLocalNotification(firstId + chest.index());
}

void cancelStaleChestNotifications()
{
    for (const Ref<ChestData>& chest : gameManager()->chestsData()->chests())
        if (chest->type() == protocol::NONE || chest->openTimestamp() == 0)
            cancelChestNotifications(*chest);
}

bool isFreeTutorialChest(const ChestData& chest)
{
    const TutorialManager* tutorial = gameManager()->tutorialManager();
    return !tutorial->isChestFreeOpenStepPassed() && tutorial->chestFreeOpenId() == chest.seed();
}

std::string chestRushPriceText(const ChestData& chest)
{
    return isFreeTutorialChest(chest) ? "FREE!" : std::to_string(chest.getCurrentOpenPrice());
}

bool canAffordChestRush(const ChestData& chest)
{
    const Player* player = Player::current();
    return player
        && (rushCostsNothing(chest) || std::int64_t(player->cashCount()) >= chest.getCurrentOpenPrice());
}

std::optional<ChestRush> rushChest(ChestData& chest)
{
    if (chest.type() == protocol::NONE || !canAffordChestRush(chest))
        return {};
    ChestRush rush;
    if (!rushCostsNothing(chest)) {
        const std::int32_t price = chest.getCurrentOpenPrice();
        rush.price = Price{.priceType = protocol::CASH, .price = double(price)};
        Player::current()->updateCashCount(
            -price, "chestRush:" + ChestsData::chestTypeToString(chest.type()));
    }
    if (isFreeTutorialChest(chest))
        gameManager()->tutorialManager()->completeChestFreeOpenStep();
    chest.forceReady();
    gameManager()->chestsData()->sendDataToServer();
    return rush;
}
