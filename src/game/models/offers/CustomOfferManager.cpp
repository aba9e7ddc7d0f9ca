/*
 * Selects the custom offer to show when the player runs low on resources, and keeps the records
 * that space offers out. The server's static data fills the list of offers;
 * triggerCriticalResourceValues() then picks the pending one through offerFor() and isAllowed().
 * Closing or buying an offer writes a time to the client data, which isAllowed() reads on later
 * checks. The pending offer is a copy, so it does not depend on the list staying unchanged.
 */
#include "game/models/offers/CustomOfferManager.h"

#include "game/Constants.h"
#include "game/GameManager.h"
#include "game/models/Player.h"
#include "game/models/offers/OfferTriggers.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/net/ClientDataManager.h"
#include "game/net/TimeService.h"
#include "game/platform/PlatformServices.h"
#include "runtime/core/random.h"

#include <ranges>

namespace {

constexpr std::string_view RECORDS_KEY = "customOfferShowedData";
constexpr std::string_view LAST_SHOW_TIME_KEY = "customOfferLastShowTime";

}

// This id is also the key under which isAllowed() finds the offer's record. Platforms other than
// the three stores use the Facebook id.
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
    // The pending offer may no longer be in the new data, so it is dropped until the next trigger.
    // A global timeout that the message omits keeps its previous value.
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
    // The choice is made afresh on each call. If the player is still short but a timeout has begun
    // since the last call, offerFor() returns nothing and the pending offer is cleared.
    if (critical)
        commitToShowOffer_ = offerFor(OfferTriggers::LOW_RESOURCES);
    else if (commitToShowOffer_ && commitToShowOffer_->trigger() == OfferTriggers::LOW_RESOURCES)
        commitToShowOffer_.reset();
}

std::optional<protocol::CustomOfferMessage> CustomOfferManager::offerFor(std::string_view trigger) const
{
    // With a timeout of 10, an offer shown at second 100 blocks the others through second 109; at
    // 110 they are allowed again.
    if (TimeService::serverTime() - lastShowTime() < offersGlobalTimeout_)
        return {};
    // The first match in the server's order wins.
    const auto found = std::ranges::find_if(
        offers_, [&](const auto& offer) { return offer.trigger() == trigger && isAllowed(offer); });
    return found == offers_.end() ? std::nullopt : std::optional(*found);
}

bool CustomOfferManager::isAllowed(const protocol::CustomOfferMessage& offer) const
{
    const Value shown = showedOffers()[getCustomOfferId(offer)];
    // A timeout of 0 or a missing time means no pause. The subtraction is signed, so a stored time
    // ahead of the clock gives a negative age and still counts as paused.
    const auto isPaused = [&shown](std::string_view since, std::int64_t seconds) {
        return seconds > 0 && shown.has(since)
            && std::int64_t(TimeService::serverTime()) - shown[since].toUint32() < seconds;
    };
    if (isPaused(PROPERTY_LAST_HIDE, offer.timeout_on_hide())
        || isPaused(PROPERTY_LAST_PURCHASE, offer.timeout_on_purchase()))
        return false;
    // The player must exist here; triggerCriticalResourceValues() checks that before it asks for
    // an offer. Both limits are inclusive, and a maximum of -1 means no upper limit: with 5 and
    // 20, a player who spent exactly 20 still qualifies.
    const double spent = Player::current()->lifetimeValue();
    return !(spent < offer.ltv_min()) && (offer.ltv_max() == -1 || !(spent > offer.ltv_max()));
}

Ref<ComboItem> CustomOfferManager::getOfferById(std::string_view id) const
{
    // Searches backwards, so among offers that share an id the one added last is returned.
    for (const protocol::CustomOfferMessage& offer : offers_ | std::views::reverse) {
        if (id != offer.android_item_id() && id != offer.ios_item_id() && id != offer.amazon_item_id()
            && id != offer.facebook_item_id())
            continue;
        auto item = make<ComboItem>();
        item->parseCustomOfferMessage(offer);
        return item;
    }
    return nullptr;
}

void CustomOfferManager::handleCloseOfferDialog(const ComboItem& comboItem)
{
    // Other combo items pass through here too and must leave no record. The pause takes effect
    // only if itemId() equals the id from getCustomOfferId().
    if (comboItem.isCustomOffer)
        saveToClientData(comboItem.itemId(), PROPERTY_LAST_HIDE, TimeService::serverTime());
}

void CustomOfferManager::handlePurchase(const ComboItem& comboItem)
{
    if (comboItem.isCustomOffer)
        saveToClientData(comboItem.itemId(), PROPERTY_LAST_PURCHASE, TimeService::serverTime());
}

Value CustomOfferManager::showedOffers() const
{
    const Value stored = gameManager()->clientDataManager()->getValue(RECORDS_KEY);
    // Falls back to an empty object, so callers can index the result even if nothing usable is
    // stored.
    return stored.isObject() ? stored : Value::object();
}

void CustomOfferManager::saveToClientData(
    const std::string& offerId, std::string_view property, const Value& value)
{
    Value records = showedOffers();
    // An existing record is extended, not replaced, so saving a purchase keeps the time of the
    // last close.
    if (!records[offerId].isObject())
        records.set(offerId, Value::object());
    records[offerId].set(property, value);
    gameManager()->clientDataManager()->setValue(RECORDS_KEY, records, true);
}

std::int64_t CustomOfferManager::lastShowTime() const
{
    return gameManager()->clientDataManager()->getValue(LAST_SHOW_TIME_KEY, 0).toUint32();
}

void CustomOfferManager::setLastShowTime(std::int64_t time)
{
    if (time != lastShowTime())
        gameManager()->clientDataManager()->setValue(LAST_SHOW_TIME_KEY, time);
}

void CustomOfferManager::debugCreateTestOffer(
    const std::string& trigger, const std::string& id, std::int64_t timeoutOnHide, std::int64_t timeoutOnPur)
{
    protocol::CustomOfferMessage& offer = offers_.emplace_back();
    // The same id is used for every platform, so the offer can be found wherever the game runs.
    for (std::string* text : {offer.mutable_name(), offer.mutable_title(), offer.mutable_android_item_id(),
             offer.mutable_ios_item_id(), offer.mutable_amazon_item_id(), offer.mutable_facebook_item_id()})
        *text = id;
    offer.set_enabled(true);
    offer.set_trigger(trigger);
    offer.set_timeout_on_hide(timeoutOnHide);
    offer.set_timeout_on_purchase(timeoutOnPur);
    offer.set_ltv_min(0);
    offer.set_ltv_max(-1);
    offer.set_price(10 + randomIndex(90));
    offer.set_sale_percents(10 + randomIndex(80));
    // Price times remaining percent is the sale price in hundredths, which is rounded before the
    // division: 33 with 15 percent off gives 2805, then 28.05.
    offer.set_price_with_sale(std::round(offer.price() * (100 - offer.sale_percents())) / 100);
    for (const auto type : {protocol::CASH, protocol::POWERUP}) {
        protocol::CommodityItemMessage* item = offer.add_items();
        item->set_type(type);
        item->set_quantity(1 + randomIndex(100));
    }
}
