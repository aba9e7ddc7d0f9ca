#include "game/features/cardBuy/buyCards.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/transactionEvents.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/Player.h"
#include "game/models/room/Room.h"
#include "game/models/skinning/SkinningData.h"
#include "game/models/tournament/TournamentData.h"
#include "game/net/ClientDataManager.h"
#include "game/net/ConnectionManager.h"

namespace {

void dealTutorialCards(std::uint32_t count, std::uint32_t cost)
{
    gameManager()->tutorialManager()->buyTutorialCard(count);
    const std::uint32_t games = Player::current()->gamesCount();
    AnalyticsManager* analytics = gameManager()->analyticsManager();
    analytics->sendDeltaDNAEvent(
        DDNACardBuyTransactonEvent(cost, int(count), TutorialManager::roundID(games)));
    analytics->sendTutorialEvent("buyCard_" + std::to_string(games + 1), count);
}

}

CardPurchase buyCards(std::uint32_t count)
{
    Player* player = Player::current();
    ConnectionManager* connection = ConnectionManager::instance();
    if (!player)
        return CardPurchase::noPlayer;
    if (!Room::current() || connection->hasOpenCardPurchase())
        return CardPurchase::notNow;
    const std::uint32_t cost = gameManager()->tournamentData()->getCardCost(count);
    if (player->cashCount() < cost)
        return CardPurchase::notEnoughCash;

    connection->sendUnsent(); // the server may check the price against the cash it has stored
    player->updateCashCount(-std::int64_t(cost), "bingoCardsPurchase");
    player->setCardsPrice(cost);
    connection->sendPlayerUpdateMessage();
    gameManager()->clientDataManager()->setValue("preselectedCardIndex", int(count) - 1);
    if (gameManager()->tutorialManager()->allTutorialLevelsPassed())
        connection->sendBuyCardsMessage(count, std::uint32_t(Room::current()->stakeData()->multiplier), cost);
    else
        dealTutorialCards(count, cost);
    gameManager()->skinningData()->retryFailedSkins(); // in time for the round
    return CardPurchase::bought;
}
