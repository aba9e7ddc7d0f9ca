#include "game/utils/RateDialogManager.h"

#include "game/GameManager.h"
#include "game/utils/TimeService.h"
#include "game/utils/clientData/ClientDataManager.h"

void RateDialogManager::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    constexpr std::string_view showTime = "rateUsDialogShowTimestamp";
    enabledOnServer_ = staticData.rate_us_enabled();
    showInterval_ = std::int32_t(staticData.rate_us_show_interval());
    minRounds_ = std::int32_t(staticData.rate_us_min_rounds());
    ClientDataManager* clientData = gameManager()->clientDataManager();
    if (!clientData->getValue(showTime).isSet())
        clientData->setValue(showTime, double(TimeService::serverTimeMs()));
}
