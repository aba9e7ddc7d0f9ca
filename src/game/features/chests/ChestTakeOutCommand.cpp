#include "game/features/chests/ChestTakeOutCommand.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/progressEvents.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/skinning/SkinningData.h"
#include "game/net/ConnectionManager.h"

void ChestTakeOutCommand::startExecution()
{
    AnalyticsManager* analytics = gameManager()->analyticsManager();
    if (!gameManager()->tutorialManager()->allTutorialLevelsPassed())
        analytics->sendTutorialEvent("tutorialChestOpen", chest_->seed());
    chest_->updatePrize();
    source_ = "chestOpened:" + ChestsData::chestTypeToString(chest_->type());
    const Ref<Player> player = Player::current();
    player->setChestsOpened(player->chestsOpened() + 1);
    gameManager()->questModel()->chestOpened(chest_->type(), chest_->prizes());
    for (const ChestPrize& prize : chest_->prizes())
        std::visit([this](const auto& any) { give(any); }, prize);
    analytics->sendDeltaDNAEvent(DDNAChestOpenedEvent(*chest_, chestSource_, chestPrice_));
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
    finish();
}

void ChestTakeOutCommand::give(const protocol::CommodityItemMessage& cash)
{
    Player::current()->grantCash(cash.quantity(), source_);
}

void ChestTakeOutCommand::give(const ChestPowerupPack& pack)
{
    gameManager()->powerupModel()->grantPowerups(pack.powerupData, source_);
}

void ChestTakeOutCommand::give(const Ref<CollectionItem>& prize)
{
    if (CollectionItem* card = gameManager()->collectionsData()->grant(prize))
        gameManager()->questModel()->cardCollected(card);
}

void ChestTakeOutCommand::give(const Ref<CustomizerItemBase>& prize)
{
    if (CustomizerItemBase* item = gameManager()->skinningData()->grant(prize))
        gameManager()->questModel()->cardCollected(item);
}
