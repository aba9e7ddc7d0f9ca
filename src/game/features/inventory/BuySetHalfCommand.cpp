#include "game/features/inventory/BuySetHalfCommand.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/transactionEvents.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/models/Player.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/skinning/SkinningData.h"
#include "game/net/ConnectionManager.h"

CustomizerItemBase* BuySetHalfCommand::halfForSale(const ICardData& card)
{
    if (card.defaultItem())
        return nullptr;
    CustomizerItemBase* half =
        gameManager()->skinningData()->getSetByID(std::uint32_t(card.setID()))->otherHalf(card);
    // Looking up id 0 returns the default item, so a half with that id could not be granted.
    return half && half->id() != 0 && half->quantity() <= 0 && half->setPrice() >= 0 ? half : nullptr;
}

bool BuySetHalfCommand::canAfford(const CustomizerItemBase& half)
{
    return Player::current() && std::cmp_greater_equal(Player::current()->cashCount(), half.setPrice());
}

void BuySetHalfCommand::startExecution()
{
    CustomizerItemBase* half = halfForSale(*card_);
    if (!half || !canAfford(*half))
        return fail();

    // Lowering the reserved cash too keeps the lobby's cash bar unchanged until its next update.
    Player* player = Player::current();
    const std::int32_t price = half->setPrice();
    player->setReservedCashCount(player->reservedCashCount() - price);
    player->updateCashCount(-price, "customizerSetBuy");
    gameManager()->skinningData()->grant(half);

    gameManager()->questModel()->cardCollected(half);
    AnalyticsManager* analytics = gameManager()->analyticsManager();
    analytics->sendDeltaDNAEvent(DDNACustomizerSetTransactionEvent(std::uint32_t(price), *half));
    analytics->sendCommodityAddedEvent(
        CommodityType::CUSTOMIZER_SET, 1, "set_dialog." + std::to_string(half->setID()));
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
    make<UpdateLobbyBarsTrueValue>(0.5)->execute();
    finish();
}
