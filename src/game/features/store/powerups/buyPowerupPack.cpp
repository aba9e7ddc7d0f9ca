#include "game/features/store/powerups/buyPowerupPack.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/transactionEvents.h"
#include "game/features/store/startPurchase.h"
#include "game/models/Player.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/session/ReconnectDialog.h"
#include "game/store/items/PowerupPackStoreItem.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "runtime/core/numbers.h"

namespace {

void showMissingDropTable(const PowerupPackStoreItem& pack)
{
    const std::string text = "Can't found drop table for dropTableItemID: " + pack.dropTableItemID()
        + ", itemID: " + pack.itemId();
    DialogsManager::addDialog(make<ReconnectDialog>(ReconnectDialog::TYPE_ERORR, "ERROR", text), true, true);
}

}

PackPurchase buyPowerupPack(PowerupPackStoreItem* pack)
{
    using enum PackPurchase::Outcome;
    Player* player = Player::current();
    PowerupModel* model = gameManager()->powerupModel();
    if (!player || !pack->isForSale())
        return {notForSale};
    if (!model->getDropTableForItem(pack->dropTableItemID())) {
        showMissingDropTable(*pack);
        return {notForSale};
    }
    if (pack->priceType() == protocol::REAL) {
        startPurchase(pack);
        return {paymentStarted};
    }
    if (player->cashCount() < pack->price())
        return {notEnoughCash};
    player->updateCashCount(-toInt64(pack->price()), "powerupPackPurchase");
    const PowerupCounts powerups = model->addPowerupsFromPack(*pack);
    gameManager()->analyticsManager()->sendDeltaDNAEvent(DDNAStoreItemTransactionEvent(*pack, powerups));
    return {granted, powerups};
}
