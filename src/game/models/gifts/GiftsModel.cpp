#include "game/models/gifts/GiftsModel.h"

#include "game/Game.h"
#include "game/models/Player.h"
#include "game/net/ConnectionManager.h"
#include "game/platform/IFacebookManager.h"
#include "game/platform/PlatformServices.h"
#include "runtime/core/time.h"

GiftsModel::GiftsModel()
{
    Game::addEventListener(
        ConnectionManager::SIGN_IN_COMPLETE_EVENT, {this, [this] { callIncomingItems(true); }});
}

void GiftsModel::callIncomingItems(bool ignoreLastCallTimeout)
{
    const std::int64_t now = uptime();
    if ((!ignoreLastCallTimeout && now - lastCallIncomingItems_ < CALL_INCOMING_ITEMS_TIMEOUT)
        || (Player::current() && Player::current()->isActivePlayer())
        || !PlatformServices::facebookManager()->isConnected())
        return;
    lastCallIncomingItems_ = now;
    ConnectionManager::instance()->sendRequestIncomingItemsMessage();
}

void GiftsModel::parseSignInMessage(const protocol::SignInOkMessage& message)
{
    giftsAcceptedInSessionCount_ = message.player().gifts_accepted_in_session_count();
    lastGiftAcceptedTimestampMillis_ = std::int64_t(message.player().last_gift_accepted_timestamp_millis());
}

void GiftsModel::deserializeUnacceptedGifts(const UnacceptedGifts& gifts)
{
    for (const auto& gift : gifts)
        if (std::ranges::find(giftRequests_, gift.request_id(), &protocol::UnacceptedGiftMessage::request_id)
            == giftRequests_.end())
            giftRequests_.push_back(gift);
    dispatchEvent(GIFTS_DESERIALIZED);
    dispatchEvent(EVENT_CHANGE_AVAILABLE_TO_GET);
}

int GiftsModel::availableToGetCount() const
{
    return PlatformServices::facebookManager()->isConnected() ? int(giftRequests_.size()) : 0;
}
