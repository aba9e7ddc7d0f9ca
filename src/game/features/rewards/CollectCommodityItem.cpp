#include "game/features/rewards/CollectCommodityItem.h"

#include "game/GameManager.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/logging/sosTrace.h"
#include "game/models/Player.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/tournament/TournamentData.h"
#include "game/net/ConnectionManager.h"
#include "runtime/core/Clock.h"
#include "runtime/core/numbers.h"

CollectCommodityItem::CollectCommodityItem(CommodityItem* item, std::string source,
    PowerupDropTable* powerupDropTable, bool updateLobbyBars, double lobbyBarsUpdateDelay)
    : item_(item)
    , source_(std::move(source))
    , powerupDropTable_(powerupDropTable)
    , updateLobbyBars_(updateLobbyBars)
    , lobbyBarsUpdateDelay_(lobbyBarsUpdateDelay)
{
}

bool CollectCommodityItem::grantBalance(const CommodityItem& item, const std::string& source)
{
    const Ref<Player> player = Player::current();
    switch (item.type) {
    case CommodityType::CASH:
        player->grantCash(item.quantity, source);
        return true;
    case CommodityType::DUST:
        player->grantDust(item.quantity, source);
        return true;
    case CommodityType::SCORE:
        player->setCurrentLiveEventScore(player->currentLiveEventScore() + item.quantity);
        // The server keeps the score, and its next answer replaces the local one.
        gameManager()->connectionManager()->sendLiveEventScoreUpdateMessage(
            toUint32(item.quantity), gameManager()->tournamentData()->currentTournamentID());
        return true;
    case CommodityType::POWERUP:
    case CommodityType::DAUB_ALERT:
    case CommodityType::CUSTOMIZER_SET:
    case CommodityType::CHEST:
    case CommodityType::COLLECTION:
    case CommodityType::CUSTOMIZER:
    case CommodityType::POWERUP_CARD:
    case CommodityType::SLOT_FREE_SPINS:
    case CommodityType::QUASIRANDOM_VOICEOVER:
    case CommodityType::UNKNOWN:
        return false;
    }
}

void CollectCommodityItem::startExecution()
{
    if (item_->type == CommodityType::POWERUP)
        powerupDropResult_ = gameManager()->powerupModel()->addPowerupsFromDrop(
            std::uint32_t(item_->quantity), powerupDropTable_, source_);
    else if (!grantBalance(*item_, source_))
        sosTrace(
            "Could not find handler for commodity type " + commodityTypeName(item_->type), SOSLog::ERROR);
    if (!doNotSendPlayerUpdate_)
        gameManager()->connectionManager()->sendPlayerUpdateMessage();
    if (updateLobbyBars_)
        make<UpdateLobbyBarsTrueValue>(lobbyBarsUpdateDelay_)->execute();
    animationClock.delayedCall(animationDuration_, always([self = Ref(this)] { self->finish(); }));
    releaseSelf(); // the delayed call holds the command
}
