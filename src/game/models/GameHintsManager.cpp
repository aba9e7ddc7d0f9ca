#include "game/models/GameHintsManager.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/Player.h"
#include "game/models/economy/CommodityType.h"
#include "game/net/ClientDataManager.h"
#include "game/net/ConnectionManager.h"

namespace {

constexpr const char* PURCHASED_DAUB_HINTS = "purchasedDaubHints"; // a client data key
constexpr const char* BOUGHT = "daubAlertBuy";

std::uint32_t gamesCount()
{
    return Player::current() ? Player::current()->gamesCount() : 0;
}

}

void GameHintsManager::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    isEnabledOnServer_ = staticData.daub_hints_enabled();
    freeDaubHintRounds_ = staticData.free_daub_hint_rounds();
    hintPrice_ = staticData.daub_hints_price();
}

bool GameHintsManager::isEnabled() const
{
    if (!isEnabledOnServer_)
        return false;
    if (isEnabledForCurrentRound())
        return true;
    if (!Player::current())
        return false;
    return gamesCount() < std::max(freeDaubHintRounds_, TutorialManager::TUTORIAL_HINTS_ROUNDS_COUNT)
        || purchasedDaubHint() > 0;
}

bool GameHintsManager::isEnabledForCurrentRound() const
{
    const Player* player = Player::current();
    return player && player->hasCards() && player->cardsIdsHash() == lastGameId_;
}

std::int32_t GameHintsManager::purchasedDaubHint() const
{
    return gameManager()->clientDataManager()->getValue(PURCHASED_DAUB_HINTS).toInt32();
}

void GameHintsManager::setPurchasedDaubHint(std::int32_t count)
{
    gameManager()->clientDataManager()->setValue(PURCHASED_DAUB_HINTS, count);
}

double GameHintsManager::cellHintAlpha() const
{
    if (gamesCount() >= TutorialManager::TUTORIAL_HINTS_ROUNDS_COUNT)
        return 1;
    constexpr double full = TutorialManager::TUTORIAL_HINTS_FULL_ALPHA_ROUNDS_COUNT;
    return std::min(1.0, 1 - (gamesCount() - full) / (TutorialManager::TUTORIAL_HINTS_ROUNDS_COUNT - full));
}

int GameHintsManager::cellAnimationRepeatCount() const
{
    if (!gameManager()->tutorialManager()->tutorialFirstLevelPassed())
        return 0;
    return std::max(1, 6 - 2 * int(std::min(gamesCount(), 3u)));
}

void GameHintsManager::useDaubHint(const std::string& gameId)
{
    if (gameId.empty() || gameId == lastGameId_ || purchasedDaubHint() <= 0
        || gamesCount() < freeDaubHintRounds_)
        return;
    setPurchasedDaubHint(purchasedDaubHint() - 1);
    lastGameId_ = gameId;
    gameManager()->analyticsManager()->sendCommodityAddedEvent(CommodityType::DAUB_ALERT, -1, "daubHintUse");
}

bool GameHintsManager::purchase(std::int32_t count)
{
    Player* player = Player::current();
    const std::int64_t price = std::int64_t(count) * hintPrice_;
    if (count <= 0 || !player || player->cashCount() < price)
        return false;
    player->updateCashCount(-price, BOUGHT);
    setPurchasedDaubHint(purchasedDaubHint() + count);
    ConnectionManager::instance()->sendPlayerUpdateMessage();
    gameManager()->analyticsManager()->sendCommodityAddedEvent(CommodityType::DAUB_ALERT, count, BOUGHT);
    return true;
}

void GameHintsManager::add(std::int32_t count)
{
    setPurchasedDaubHint(purchasedDaubHint() + count);
    gameManager()->analyticsManager()->sendCommodityAddedEvent(CommodityType::DAUB_ALERT, count, BOUGHT);
    dispatchEvent(EVENT_CHANGE_ADD, count);
}
