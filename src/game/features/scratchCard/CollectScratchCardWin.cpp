/*
 * Hands the credit to a nested CollectCommodityItem command, reports the prime item's quantity and
 * multiplier, and finishes whether or not anything was paid.
 */
#include "game/features/scratchCard/CollectScratchCardWin.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/inHouseEvents.h"
#include "game/features/rewards/CollectCommodityItem.h"
#include "game/models/Player.h"

void CollectScratchCardWin::startExecution()
{
    // Without a current player, a win is neither credited nor reported.
    if (result_->isWin() && Player::current()) {
        make<CollectCommodityItem>(
            result_->reward(), "scratchCardWin:" + result_->cardType(), nullptr, true, lobbyBarsDelay_)
            ->execute();
        const ScratchItem& prime = result_->primeItem();
        gameManager()->analyticsManager()->sendEvent(
            ScratchCardResultEvent(prime.winningQuantity, prime.multiplier));
    }
    finish();
}
