#include "game/features/collections/BurnCardCommand.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/progressEvents.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/models/Player.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/skinning/SkinningData.h"
#include "game/net/ConnectionManager.h"

BurnCardCommand::BurnCardCommand(Ref<ICardData> card, int exchangeValue, bool callBarsUpdate)
    : card_(std::move(card)), exchangeValue_(exchangeValue), callBarsUpdate_(callBarsUpdate)
{
}

void BurnCardCommand::startExecution()
{
    Player* player = Player::current();
    const int copies = std::min(exchangeValue_, card_->burnableQuantity());
    if (copies <= 0 || !player)
        return finish();

    player->grantDust(card_->dustFor(copies), "cardBurn:" + std::to_string(card_->type()));
    gameManager()->analyticsManager()->sendDeltaDNAEvent(DDNACardBurnEvent(*card_, copies));
    card_->changeQuantity(-copies);
    gameManager()->questModel()->cardBurned(card_, copies);
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
    gameManager()->skinningData()->hadleBurnSelected(card_);
    if (callBarsUpdate_)
        make<UpdateLobbyBarsTrueValue>(0.5)->execute();
    finish();
}
