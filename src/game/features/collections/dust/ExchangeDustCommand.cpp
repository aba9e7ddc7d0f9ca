#include "game/features/collections/dust/ExchangeDustCommand.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/transactionEvents.h"
#include "game/features/chests/ChestTakeOutCommand.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/game/GameData.h"
#include "runtime/core/numbers.h"

bool ExchangeDustCommand::canExchange()
{
    // A price below 1 would be truncated to a free chest.
    const double price = gameManager()->gameData()->dustCostChestConversion();
    return price >= 1 && Player::current() && Player::current()->dustCount() >= price
        && gameManager()->chestsData()->getDropByType(protocol::SUPER);
}

void ExchangeDustCommand::startExecution()
{
    if (!canExchange())
        return fail();
    const double price = gameManager()->gameData()->dustCostChestConversion();
    Player::current()->updateDustCount(-toInt64(price), "chestConversion");

    const Ref<ChestData> chest = ChestData::create(protocol::SUPER);
    make<ChestTakeOutCommand>(chest, onChestClosed_, nullptr, true, ChestTakeOutCommand::DUST_CONVERSION,
        Price{protocol::DUST, price})
        ->execute();
    gameManager()->analyticsManager()->sendDeltaDNAEvent(
        DDNADustConversionTransaction(toUint32(price), protocol::SUPER));
    finish();
}
