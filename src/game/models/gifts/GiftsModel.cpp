#include "game/models/gifts/GiftsModel.h"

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
}
