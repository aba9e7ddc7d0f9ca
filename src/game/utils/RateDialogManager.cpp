#include "game/utils/RateDialogManager.h"

#include "game/GameManager.h"
#include "game/platform/PlatformServices.h"
#include "game/utils/TimeService.h"
#include "game/utils/clientData/ClientDataManager.h"

void RateDialogManager::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    constexpr std::string_view showTime = "rateUsDialogShowTimestamp";
    enabledOnServer_ = staticData.rate_us_enabled();
    showInterval_ = std::int32_t(staticData.rate_us_show_interval());
    minRounds_ = std::int32_t(staticData.rate_us_min_rounds());
    if (staticData.has_rate_us_android_url())
        androidUrl_ = staticData.rate_us_android_url();
    if (staticData.has_rate_us_amazon_url())
        amazonUrl_ = staticData.rate_us_amazon_url();
    if (staticData.has_rate_us_ios_url())
        iosUrl_ = staticData.rate_us_ios_url();
    if (staticData.has_rate_us_ios7_url())
        ios7Url_ = staticData.rate_us_ios7_url();
    ClientDataManager* clientData = gameManager()->clientDataManager();
    if (!clientData->getValue(showTime).isSet())
        clientData->setValue(showTime, double(TimeService::serverTimeMs()));
}

void RateDialogManager::rate(int stars)
{
    ClientDataManager* clientData = gameManager()->clientDataManager();
    clientData->setValue("rateUsDialogRatedStars", stars);
    clientData->setValue("rateUsDialogRatedVersion", gameManager()->getVersionString());
}

std::string RateDialogManager::getRateUsURL() const
{
    switch (PlatformServices::platform()) {
    case protocol::SignInMessage::GOOGLE_PLAY:
        return androidUrl_;
    case protocol::SignInMessage::AMAZON_APP_STORE:
        return amazonUrl_;
    case protocol::SignInMessage::APPLE_APP_STORE:
        return PlatformServices::getIOSMajorVersion() == 7 ? ios7Url_ : iosUrl_;
    default:
        return "";
    }
}
