#include "game/models/offers/CustomOfferManager.h"

#include "game/Constants.h"
#include "game/GameManager.h"
#include "game/models/Player.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/net/ClientDataManager.h"
#include "game/net/TimeService.h"
#include "game/platform/PlatformServices.h"

const std::string& CustomOfferManager::getCustomOfferId(const protocol::CustomOfferMessage& offer)
{
    switch (PlatformServices::platform()) {
    case protocol::SignInMessage::GOOGLE_PLAY:
        return offer.android_item_id();
    case protocol::SignInMessage::AMAZON_APP_STORE:
        return offer.amazon_item_id();
    case protocol::SignInMessage::APPLE_APP_STORE:
        return offer.ios_item_id();
    default:
        return offer.facebook_item_id();
    }
}

void CustomOfferManager::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    commitToShowOffer_.reset();
    offers_.clear();
    std::ranges::copy_if(
        staticData.custom_offers(), std::back_inserter(offers_), &protocol::CustomOfferMessage::enabled);
    if (staticData.has_offers_global_timeout())
        offersGlobalTimeout_ = std::int64_t(staticData.offers_global_timeout());
}

void CustomOfferManager::triggerCriticalResourceValues()
{
    const Player* player = Player::current();
    if (!player)
        return;
    const bool critical = player->cashCount() <= Constants::CRITICAL_VALUE_CASH
        || gameManager()->powerupModel()->powerupsTotal() <= Constants::CRITICAL_VALUE_ENERGY;
    if (critical)
        commitToShowOffer_ = offerFor(LOW_RESOURCES);
    else if (commitToShowOffer_ && commitToShowOffer_->trigger() == LOW_RESOURCES)
        commitToShowOffer_.reset();
}

std::optional<protocol::CustomOfferMessage> CustomOfferManager::offerFor(std::string_view trigger) const
{
    const std::int64_t lastShowTime =
        gameManager()->clientDataManager()->getValue("customOfferLastShowTime", 0).toUint32();
    if (TimeService::serverTime() - lastShowTime < offersGlobalTimeout_)
        return {};
    const auto found = std::ranges::find_if(
        offers_, [&](const auto& offer) { return offer.trigger() == trigger && isAllowed(offer); });
    return found == offers_.end() ? std::nullopt : std::optional(*found);
}

bool CustomOfferManager::isAllowed(const protocol::CustomOfferMessage& offer) const
{
    // The player has hidden or bought it, and it rests for a while.
    const Value shown =
        gameManager()->clientDataManager()->getValue("customOfferShowedData")[getCustomOfferId(offer)];
    const auto rests = [&shown](std::string_view since, std::int64_t seconds) {
        return seconds > 0 && shown.has(since)
            && TimeService::serverTime() - shown[since].toUint32() < seconds;
    };
    if (rests("lastHide", offer.timeout_on_hide()) || rests("lastPurchase", offer.timeout_on_purchase()))
        return false;
    const double spent = Player::current()->lifetimeValue();
    return !(spent < offer.ltv_min()) && (offer.ltv_max() == -1 || !(spent > offer.ltv_max()));
}
