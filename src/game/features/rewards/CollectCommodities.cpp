#include "game/features/rewards/CollectCommodities.h"

#include "game/features/rewards/CollectCommodityItem.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/models/PeriodicBonusManager.h"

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
