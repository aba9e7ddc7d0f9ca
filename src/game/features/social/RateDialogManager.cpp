#include "game/features/social/RateDialogManager.h"

#include "game/GameManager.h"
#include "game/features/social/RateUsDialog.h"
#include "game/models/Player.h"
#include "game/net/ClientDataManager.h"
#include "game/net/TimeService.h"
#include "game/platform/PlatformServices.h"
#include "game/ui/dialogs/DialogsManager.h"

namespace {

constexpr std::string_view SHOW_TIME = "rateUsDialogShowTimestamp";
constexpr std::string_view RATED_STARS = "rateUsDialogRatedStars";
constexpr std::string_view DAILY_BONUS_COUNT = "rateUsDialogDailyBonusGetCount";
constexpr std::string_view RATED_VERSION = "rateUsDialogRatedVersion";

Value remembered(std::string_view key)
{
    return gameManager()->clientDataManager()->getValue(key);
}

}

void RateDialogManager::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    triggered = false;
    enabledOnServer_ = staticData.rate_us_enabled();
    showInterval_ = std::int32_t(staticData.rate_us_show_interval());
    minRounds_ = std::int32_t(staticData.rate_us_min_rounds());
    tournamentTopPlace_ = std::int32_t(staticData.rate_us_tournament_top_place());
    dailyBonusesNeeded_ = std::int32_t(staticData.rate_us_daily_bonuses_taken());
    if (staticData.has_rate_us_android_url())
        androidUrl_ = staticData.rate_us_android_url();
    if (staticData.has_rate_us_amazon_url())
        amazonUrl_ = staticData.rate_us_amazon_url();
    if (staticData.has_rate_us_ios_url())
        iosUrl_ = staticData.rate_us_ios_url();
    if (staticData.has_rate_us_ios7_url())
        ios7Url_ = staticData.rate_us_ios7_url();
    ClientDataManager* clientData = gameManager()->clientDataManager();
    if (!clientData->getValue(SHOW_TIME).isSet())
        clientData->setValue(SHOW_TIME, double(TimeService::serverTimeMs()));
}

// On iOS each version can be rated again.
bool RateDialogManager::isEnabled() const
{
    if (PlatformServices::isCanvas() || !enabledOnServer_)
        return false;
    if (PlatformServices::isIOS() ? remembered(RATED_VERSION).toText() == gameManager()->getVersionString()
                                  : remembered(RATED_STARS).toNumber() > 0)
        return false;
    if (Player::current() && std::int64_t(Player::current()->gamesCount()) < minRounds_)
        return false;
    const double lastTime = remembered(SHOW_TIME).toNumber();
    return !(lastTime > 0 && double(TimeService::serverTimeMs()) - lastTime < showInterval_);
}

bool RateDialogManager::isEnabledSettingsDialogRateButton() const
{
    return !PlatformServices::isCanvas() && enabledOnServer_;
}

void RateDialogManager::increaseDailyBonusGetCount()
{
    if (!isEnabled())
        return;
    const std::int64_t count = std::int64_t(remembered(DAILY_BONUS_COUNT).toInt32()) + 1;
    gameManager()->clientDataManager()->setValue(DAILY_BONUS_COUNT, count);
    if (count >= dailyBonusesNeeded_)
        triggered = true;
}

void RateDialogManager::triggerTourneyTopRank(int rank)
{
    if (rank >= tournamentTopPlace_)
        triggered = true;
}

void RateDialogManager::showRateDialog(const Callback<>& onComplete, bool ignoreCheckIsEnabled)
{
    if (!triggered || !(ignoreCheckIsEnabled || isEnabled()))
        return onComplete();
    gameManager()->clientDataManager()->setValue(SHOW_TIME, double(TimeService::serverTimeMs()));
    triggered = false;
    const auto dialog = make<RateUsDialog>(RateUsDialog::MODE_RATE);
    dialog->addEventListener(BaseDialog::DIALOG_REMOVED_EVENT, {dialog, [onComplete] { onComplete(); }});
    DialogsManager::addDialog(dialog);
}

void RateDialogManager::rate(int stars)
{
    ClientDataManager* clientData = gameManager()->clientDataManager();
    clientData->setValue(RATED_STARS, stars);
    clientData->setValue(RATED_VERSION, gameManager()->getVersionString());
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
