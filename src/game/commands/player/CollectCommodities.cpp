#include "game/commands/player/CollectCommodities.h"

#include "game/commands/player/CollectCommodityItem.h"
#include "game/commands/player/UpdateLobbyBarsTrueValue.h"
#include "game/utils/periodic/PeriodicBonusManager.h"

CollectCommodities::CollectCommodities(Commodities commodities, std::string source,
    PowerupDropTable* powerupDropTable, bool updateLobbyBars, double lobbyBarsUpdateDelay)
    : commodities_(std::move(commodities))
    , source_(std::move(source))
    , powerupDropTable_(powerupDropTable)
    , updateLobbyBars_(updateLobbyBars)
    , lobbyBarsUpdateDelay_(lobbyBarsUpdateDelay)
{
}

void CollectCommodities::startExecution()
{
    for (const auto& item : PeriodicBonusManager::parseCommodityItemMessages(commodities_)) {
        auto collect = make<CollectCommodityItem>(item, source_, powerupDropTable_, false);
        collect->execute();
        if (collect->powerupDropResult())
            powerupDropResult_ = collect->powerupDropResult();
    }
    if (updateLobbyBars_)
        make<UpdateLobbyBarsTrueValue>(lobbyBarsUpdateDelay_)->execute();
    finish();
}
