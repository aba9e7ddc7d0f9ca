#include "game/features/tournament/CollectTournamentPrize.h"

#include "game/GameManager.h"
#include "game/features/rewards/CollectCommodities.h"
#include "game/models/Player.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/tournament/EventPrizeModel.h"
#include "game/net/SendEventPrizeClaim.h"

void CollectTournamentPrize::startExecution()
{
    if (Player::current() && gameManager()->eventPrizeModel()->takePrize(prize_.event_id())) {
        make<CollectCommodities>(prize_.prize_payload().payload(), "tournamentEnd",
            gameManager()->powerupModel()->tournamentEndDropTable(), false)
            ->execute();
        make<SendEventPrizeClaim>(prize_.event_id())->execute();
    }
    finish();
}
