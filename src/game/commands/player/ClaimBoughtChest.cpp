#include "game/commands/player/ClaimBoughtChest.h"

#include "game/commands/ChestTakeOutCommand.h"
#include "game/models/chests/ChestsData.h"

void ClaimBoughtChest::startExecution()
{
    auto chest = make<ChestData>();
    if (free_) {
        chest->fillFreePremiumChest();
    } else {
        chest->setType(protocol::PREMIUM);
        chest->setSeed(ChestsData::getRandomSeed());
    }
    make<ChestTakeOutCommand>(
        chest, free_ ? ChestTakeOutCommand::FREE_PREMIUM_CHEST : ChestTakeOutCommand::BOUGHT_CHEST)
        ->execute();
    finish();
}
