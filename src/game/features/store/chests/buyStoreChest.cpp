#include "game/features/store/chests/buyStoreChest.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/transactionEvents.h"
#include "game/features/chests/ClaimBoughtChest.h"
#include "game/features/store/startPurchase.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/store/items/ChestStoreItem.h"
#include "runtime/core/numbers.h"

ChestPurchase buyStoreChest(ChestStoreItem* item)
{
    Player* player = Player::current();
    if (!player)
        return ChestPurchase::notForSale;
    if (ChestsData* chests = gameManager()->chestsData(); !chests->freeChestClaimed()) {
        chests->setFreeChestClaimed(true);
        make<ClaimBoughtChest>(true)->execute();
        return ChestPurchase::opened;
    }
    if (!item->isForSale())
        return ChestPurchase::notForSale;
    if (item->priceType() == protocol::REAL) {
        startPurchase(item);
        return ChestPurchase::paymentStarted;
    }
    if (player->cashCount() < item->price())
        return ChestPurchase::notEnoughCash;
    player->updateCashCount(-toInt64(item->price()), "chestPurchase");
    make<ClaimBoughtChest>(false)->execute();
    gameManager()->analyticsManager()->sendDeltaDNAEvent(DDNAStoreItemTransactionEvent(*item));
    return ChestPurchase::opened;
}
