#include "game/features/chests/ClaimBoughtChest.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/inHouseEvents.h"
#include "game/features/chests/ChestTakeOutCommand.h"
#include "game/features/store/StoreScreen.h"
#include "game/models/chests/ChestsData.h"
#include "game/store/items/ChestStoreItem.h"
#include "game/ui/dialogs/DialogsManager.h"

void ClaimBoughtChest::startExecution()
{
    std::optional<Price> price;
    if (const ChestStoreItem* item = free_ ? nullptr : gameManager()->getChestItem()) {
        price = item->priceObject();
        if (!isReported_)
            gameManager()->analyticsManager()->sendEvent(
                BuyInGameItemEvent("premiumChest", 1, price->getPriceTypeString(), price->price));
    }
    DialogsManager::instance()->closeDialogByClass<StoreScreen>();
    const Ref<ChestData> chest = ChestData::create(protocol::PREMIUM);
    if (free_)
        chest->fillFreePremiumChest();
    make<ChestTakeOutCommand>(chest, nullptr, nullptr, true,
        free_ ? ChestTakeOutCommand::FREE_PREMIUM_CHEST : ChestTakeOutCommand::BOUGHT_CHEST, price)
        ->execute();
    releaseSelf();
}
