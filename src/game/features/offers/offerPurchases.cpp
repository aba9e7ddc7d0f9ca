#include "game/features/offers/offerPurchases.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/transactionEvents.h"
#include "game/features/chests/ChestTakeOutCommand.h"
#include "game/features/store/startPurchase.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/offers/OfferManager.h"
#include "game/net/ConnectionManager.h"
#include "game/ui/widgets/ShowNoMoneyPopup.h"
#include "runtime/core/numbers.h"

namespace {

bool canAfford(const Player& player, const Price& price)
{
    return (price.priceType != protocol::CASH || player.cashCount() >= price.price)
        && (price.priceType != protocol::DUST || player.dustCount() >= price.price);
}

/// Returns false for a price that is neither cash, dust nor free.
bool charge(Player& player, const Price& price, const std::string& source)
{
    if (price.priceType == protocol::CASH)
        player.updateCashCount(-toInt64(price.price), source);
    else if (price.priceType == protocol::DUST)
        player.updateDustCount(-toInt64(price.price), source);
    else
        return price.isFree;
    return true;
}

}

bool checkOfferFunds(const OfferStoreItem& item, View* container, Point point)
{
    const Player* player = Player::current();
    if (!player || canAfford(*player, item.priceObject()))
        return true;
    const bool cash = item.priceType() == protocol::CASH; // the store sells no dust
    make<ShowNoMoneyPopup>(
        ShowNoMoneyPopup::PURPLE, container, point, cash ? "NOT ENOUGH CASH" : "NOT ENOUGH DUST", cash)
        ->execute();
    return false;
}

void buyOffer(OfferStoreItem* item)
{
    OfferManager* manager = gameManager()->offerManager();
    Player* player = Player::current();
    const OfferItem* offer = OfferItem::ownerOf(*item);
    OfferItemsPack* pack = OfferItem::packOf(*item);
    if (!player || !offer || (pack && manager->isPackBought(*pack))
        || !canAfford(*player, item->priceObject()))
        return;

    if (item->priceType() == protocol::REAL) {
        if (pack)
            pack->setPurchaseProgress(OfferItemsPack::PurchaseProgress::PURCHASE_PROGRESS_WAIT);
        startPurchase(item);
    } else if (charge(*player, item->priceObject(), "offer:" + offer->type)) {
        manager->claimBoughtOffer(item);
        gameManager()->analyticsManager()->sendDeltaDNAEvent(DDNAStoreItemTransactionEvent(*item));
    }
}

void takeOfferBonusChest(const OfferItem* offer, int chestType)
{
    OfferManager* manager = gameManager()->offerManager();
    if (!Player::current() || !manager->checkAwaitingTakeBonus(offer))
        return;
    manager->getOfferBonus(offer);
    const auto chest = make<ChestData>();
    chest->setType(chestType);
    chest->setSeed(ChestsData::getRandomSeed());
    make<ChestTakeOutCommand>(chest, nullptr, nullptr, true, ChestTakeOutCommand::FIRST_PAYMENT_OFFER_CHEST)
        ->execute();
}
