#include "game/session/handlers/purchaseHandlers.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/transactionEvents.h"
#include "game/features/chests/ClaimBoughtChest.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/models/Player.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/net/ConnectionManager.h"
#include "game/net/TimeService.h"
#include "game/platform/PlatformServices.h"
#include "game/store/IStore.h"
#include "game/store/PaidPurchases.h"
#include "game/store/StoreData.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/dialogs/InfoDialog.h"
#include "game/ui/widgets/LoadingWheel.h"

namespace {

void report(const char* state, const std::string& itemId)
{
    gameManager()->analyticsManager()->sendDeltaDNAEvent(DDNAStoreTransactionStateEvent(state, itemId));
}

void tell(const char* text)
{
    DialogsManager::addDialog(make<InfoDialog>(Constants::REFUND_TITLE, text, Constants::BTN_OK));
}

/// Credits a confirmed purchase of any kind and raises the lifetime value. Returns the power-ups drawn for a pack.
PowerupCounts grant(const StoreItemBase& item)
{
    PowerupCounts gained;
    if (const auto* pack = dynamic_cast<const PowerupPackStoreItem*>(&item))
        gained = gameManager()->powerupModel()->addPowerupsFromPack(*pack);
    else if (dynamic_cast<const ChestStoreItem*>(&item))
        make<ClaimBoughtChest>(false)->execute();
    else if (!dynamic_cast<const CashStoreItem*>(&item))
        throw std::logic_error("Nobody grants " + item.itemId()); // so the purchase stays open
    Player::current()->consumeStoreItem(item);
    return gained;
}

}

template <>
void HandlePurchaseOkMessage::handle()
{
    LoadingWheel::removeIfAny();
    const std::string& id = message_.item_id();
    report(DDNAStoreTransactionStateEvent::PURCHASE_SUCCEDED_ON_SERVER, id);
    PaidPurchases* purchases = ConnectionManager::instance()->paidPurchases();
    const Ref<StoreItemBase> item = gameManager()->storeData()->findItemByItemId(id);
    if (!item) {
        report(DDNAStoreTransactionStateEvent::FAILED_TO_FIND_ITEM, id);
        if (purchases->isToBeTold(id))
            tell("Your payment has arrived,\nbut the store does not know this item yet.\nYou will get it "
                 "later!");
        return finish();
    }
    if (!Player::current())
        return finish();
    gameManager()->setLastPaymentTime(TimeService::serverTime());
    const PowerupCounts gained = grant(*item);
    purchases->granted(id);
    ConnectionManager::instance()->sendPlayerUpdateMessage();
    PlatformServices::store()->consumeItem(item);
    make<UpdateLobbyBarsTrueValue>()->execute();
    if (!Player::current()->isAdmin())
        gameManager()->analyticsManager()->sendDeltaDNAEvent(DDNAStoreItemTransactionEvent(*item, gained));
    finish();
}

template <>
void HandleRequestPurchaseFailedMessage::handle()
{
    LoadingWheel::removeIfAny();
    const std::string& id = message_.item_id();
    report(DDNAStoreTransactionStateEvent::PURCHASE_FAILED_ON_SERVER, id);
    PlatformServices::store()->consumeItem(gameManager()->storeData()->findItemByItemId(id));
    Game::dispatchEvent(StoreEvent::PURCHASE_FAILED, id);
    if (ConnectionManager::instance()->paidPurchases()->refused(id))
        tell("Your payment was not accepted,\nso nothing was bought.");
    finish();
}
