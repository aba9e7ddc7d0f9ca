#include "game/models/gifts/GiftsModel.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/progressEvents.h"
#include "game/logging/sosTrace.h"
#include "game/models/FacebookData.h"
#include "game/models/Player.h"
#include "game/models/economy/CommodityType.h"
#include "game/net/ClientDataManager.h"
#include "game/net/ConnectionManager.h"
#include "game/net/SendGiftsAccepted.h"
#include "game/net/TimeService.h"
#include "game/platform/IFacebookManager.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/SharedObjectManager.h"
#include "runtime/core/random.h"
#include "runtime/core/time.h"

namespace {

constexpr std::string_view KEY_GIFT_SESSION_SEED = "KEY_GIFT_SESSION_SEED";
constexpr std::string_view KEY_GIFT_START_INDEX = "KEY_GIFT_START_INDEX";
constexpr std::string_view KEY_GIFT_ACCEPT_CYCLE_TIMESTAMP = "KEY_GIFT_ACCEPT_CYCLE_TIMESTAMP";

constexpr int START_SPREADING_INDEX = 8;

ClientDataManager* clientData()
{
    return gameManager()->clientDataManager();
}

bool contains(const IncomingGifts& gifts, const IncomingGiftData* gift)
{
    return std::ranges::find(gifts, gift, &Ref<IncomingGiftData>::get) != gifts.end();
}

}

std::int64_t GiftsModel::giftAcceptTimeout()
{
    return Constants::isDevBuild() ? 21'600'000 : PLAYER_CAN_COLLECT_GIFTS_PERIOD_MILLIS;
}

int GiftsModel::giftHardLimit()
{
    return Constants::isDevBuild() ? 2 : GIFT_HARD_LIMIT;
}

std::int64_t GiftsModel::updateCashTablePeriod()
{
    return Constants::isDevBuild() ? 21'600 : UPDATE_CASH_TABLE_PERIOD;
}

GiftsModel::GiftsModel()
{
    Game::addEventListener(
        ConnectionManager::SIGN_IN_COMPLETE_EVENT, {this, [this] { callIncomingItems(true); }});
}

bool GiftsModel::isActive()
{
    return DEBUG_MODE || PlatformServices::facebookManager()->isConnected();
}

void GiftsModel::callIncomingItems(bool ignoreLastCallTimeout)
{
    const std::int64_t now = uptime();
    if ((!ignoreLastCallTimeout && now - lastCallIncomingItems_ < CALL_INCOMING_ITEMS_TIMEOUT)
        || (Player::current() && Player::current()->isActivePlayer()) || !isActive())
        return;
    lastCallIncomingItems_ = now;
    ConnectionManager::instance()->sendRequestIncomingItemsMessage();
}

void GiftsModel::parseSignInMessage(const protocol::SignInOkMessage& message)
{
    giftsSessionSeed_ = clientData()->getValue(KEY_GIFT_SESSION_SEED, NO_SEED).toInt32();
    giftsStartIndex_ = clientData()->getValue(KEY_GIFT_START_INDEX, 0).toInt32();
    giftsCashTable_.clear();
    const double timestamp = clientData()->getValue(KEY_GIFT_ACCEPT_CYCLE_TIMESTAMP, 0).toNumber();
    const std::int64_t now = TimeService::serverTime();
    const double age = double(now) - timestamp;
    if (!(age >= 0 && age <= double(updateCashTablePeriod())))
        resetCashTable(now);

    lastGiftAcceptedTimestampMillis_ = std::int64_t(message.player().last_gift_accepted_timestamp_millis());
    giftsAcceptedInSessionCount_ = message.player().gifts_accepted_in_session_count();
}

void GiftsModel::deserializeUnacceptedGifts(const UnacceptedGifts& gifts)
{
    IncomingGifts newGifts;
    for (const protocol::UnacceptedGiftMessage& gift : gifts)
        if (processedRequestIDs_.insert(gift.request_id()).second)
            newGifts.push_back(make<IncomingGiftData>(gift.request_id(), gift.sender_facebook_id_string()));
    addGifts(newGifts);
}

void GiftsModel::addGifts(const IncomingGifts& gifts)
{
    giftRequests_.insert(giftRequests_.end(), gifts.begin(), gifts.end());
    if (!giftRequests_.empty() && giftsSessionSeed_ == NO_SEED) {
        // Normalized, because a gift's own seed can be NO_SEED.
        giftsSessionSeed_ = GiftGenerationStrategy::normalizeSeed(giftRequests_.front()->seed());
        clientData()->setValue(KEY_GIFT_SESSION_SEED, giftsSessionSeed_);
    }
    if (giftsCashTable_.empty() && giftsSessionSeed_ != NO_SEED)
        giftsCashTable_ = GiftGenerationStrategy::generateInboxGiftsCashTable(
            giftsSessionSeed_, giftHardLimit(), START_SPREADING_INDEX);
    GiftGenerationStrategy::setGifts(gifts, giftRequests_, giftsCashTable_, giftsStartIndex_);
    dispatchEvent(GIFTS_DESERIALIZED);
    dispatchEvent(EVENT_CHANGE_AVAILABLE_TO_GET);
}

bool GiftsModel::isCycleExpired() const
{
    return lastGiftAcceptedTimestampMillis_ <= 0
        || TimeService::serverTimeMs() - lastGiftAcceptedTimestampMillis_ > giftAcceptTimeout();
}

bool GiftsModel::limitReached() const
{
    return !isCycleExpired() && giftsAcceptedInSessionCount_ >= giftHardLimit();
}

std::int64_t GiftsModel::timeToWaitForNextGift() const
{
    if (isCycleExpired())
        return 0;
    return giftAcceptTimeout() - (TimeService::serverTimeMs() - lastGiftAcceptedTimestampMillis_);
}

IncomingGifts GiftsModel::getUncollectedGifts() const
{
    const std::int64_t allowance = giftHardLimit() - (isCycleExpired() ? 0 : giftsAcceptedInSessionCount_)
        - std::ssize(provisionallyAcceptedGifts_);
    IncomingGifts gifts;
    for (const Ref<IncomingGiftData>& gift : giftRequests_) {
        if (std::ssize(gifts) >= allowance)
            break;
        if (!contains(provisionallyAcceptedGifts_, gift))
            gifts.push_back(gift);
    }
    return gifts;
}

int GiftsModel::availableToGetCount() const
{
    return isActive() ? int(getUncollectedGifts().size()) : 0;
}

void GiftsModel::addToProvisionallyAcceptedGifts(IncomingGiftData* gift)
{
    if (contains(provisionallyAcceptedGifts_, gift))
        return sosTrace("Trying to add gift to session-accepted a second time", SOSLog::WARNING);
    if (!contains(giftRequests_, gift))
        return; // all gifts were cleared while the inbox was open
    provisionallyAcceptedGifts_.emplace_back(gift);
    dispatchEvent(EVENT_CHANGE_AVAILABLE_TO_GET);
}

AccumulatedGiftContents GiftsModel::collectAcceptedInSessionGifts()
{
    AccumulatedGiftContents collected;
    const Ref<Player> player = Player::current();
    if (!player || provisionallyAcceptedGifts_.empty())
        return collected;

    std::vector<std::string> requestIDs;
    std::int32_t acceptedCount = 0;
    for (const Ref<IncomingGiftData>& gift : std::exchange(provisionallyAcceptedGifts_, {})) {
        std::erase_if(giftRequests_, [&gift](const auto& each) { return each.get() == gift.get(); });
        requestIDs.push_back(gift->requestID);
        if (gift->cancelled)
            continue;
        ++acceptedCount;
        collected.addCommodityByType(CommodityType::CASH, gift->cashBonus);
    }
    if (acceptedCount > 0) {
        const std::int32_t cash = collected.getCommodityQuantity(CommodityType::CASH);
        player->grantCash(cash, "gift");
        gameManager()->analyticsManager()->sendDeltaDNAEvent(
            DDNAGiftClaimEvent(acceptedCount, CommodityType::CASH, cash));
    }
    countInCycle(requestIDs.size());

    // Send the new balance first. If the connection breaks before the next message, the server still has the gifts.
    ConnectionManager::instance()->sendPlayerUpdateMessage();
    make<SendGiftsAccepted>(std::move(requestIDs))->execute();
    dispatchEvent(EVENT_CHANGE_AVAILABLE_TO_GET);
    return collected;
}

void GiftsModel::countInCycle(std::size_t gifts)
{
    if (isCycleExpired()) {
        lastGiftAcceptedTimestampMillis_ = TimeService::serverTimeMs();
        giftsAcceptedInSessionCount_ = 0;
        resetCashTable();
    }
    giftsAcceptedInSessionCount_ += std::int64_t(gifts);
    giftsStartIndex_ += std::int64_t(gifts);
    clientData()->setValue(KEY_GIFT_START_INDEX, giftsStartIndex_);
}

void GiftsModel::resetCashTable(std::int64_t timestamp)
{
    giftsSessionSeed_ = NO_SEED;
    giftsStartIndex_ = 0;
    giftsCashTable_.clear();
    clientData()->setValue(KEY_GIFT_SESSION_SEED, giftsSessionSeed_);
    clientData()->setValue(KEY_GIFT_START_INDEX, giftsStartIndex_);
    clientData()->setValue(KEY_GIFT_ACCEPT_CYCLE_TIMESTAMP, timestamp);
}

void GiftsModel::registerInboxDialogShow()
{
    SharedObjectManager::instance()->setSharedProperty("lastInboxShowTime", TimeService::serverTimeMs());
}

void GiftsModel::clear(bool dispatchChangeEvent)
{
    // The client data is left alone: saving it while the game reloads could overwrite the server's newer copy.
    giftsSessionSeed_ = NO_SEED;
    giftsStartIndex_ = 0;
    giftsCashTable_.clear();
    processedRequestIDs_.clear();
    lastGiftAcceptedTimestampMillis_ = 0;
    giftsAcceptedInSessionCount_ = 0;
    giftRequests_.clear();
    provisionallyAcceptedGifts_.clear();
    if (dispatchChangeEvent)
        dispatchEvent(EVENT_CHANGE_AVAILABLE_TO_GET);
}

void GiftsModel::debugAddGifts(int count)
{
    IncomingGifts gifts;
    for (int i = 0; i < count; ++i) {
        std::string senderID(10, 'a');
        for (char& letter : senderID)
            letter = char('a' + randomIndex(26));
        gifts.push_back(make<IncomingGiftData>(numberText(1 + randomDouble() * 2147483646), senderID));
        gifts.back()->setSenderFirstName(FacebookData::debugGetStringUserName());
    }
    addGifts(gifts);
}
