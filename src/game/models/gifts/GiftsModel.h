// Gifts of friends that wait for the player. The server keeps them until he has taken them.
#pragma once
#include "runtime/core/EventDispatcher.h"

class GiftsModel : public EventDispatcher {
public:
    static constexpr EventType<> GIFTS_DESERIALIZED{"giftsDeserialized"};

    /// The player may take more of them now, or fewer.
    static constexpr EventType<> EVENT_CHANGE_AVAILABLE_TO_GET{"EVENT_CHANGE_AVAILABLE_TO_GET"};

    /// Milliseconds between two questions for gifts
    static constexpr int CALL_INCOMING_ITEMS_TIMEOUT = 30000;

    using UnacceptedGifts = google::protobuf::RepeatedPtrField<protocol::UnacceptedGiftMessage>;

    /// Asks once after each sign-in.
    GiftsModel();

    /// Asks the server for gifts, unless it was asked a moment ago. Only friends of the social network give any, and
    /// nobody looks at them in a round.
    void callIncomingItems(bool ignoreLastCallTimeout = false);

    /// How many gifts the player has taken of late, and since when.
    void parseSignInMessage(const protocol::SignInOkMessage& message);
    std::uint32_t giftsAcceptedInSessionCount() const { return giftsAcceptedInSessionCount_; }
    std::int64_t lastGiftAcceptedTimestampMillis() const { return lastGiftAcceptedTimestampMillis_; }

    /// Each gift counts once, however often the server names it.
    void deserializeUnacceptedGifts(const UnacceptedGifts& gifts);
    const std::vector<protocol::UnacceptedGiftMessage>& giftRequests() const { return giftRequests_; }

    /// How many gifts he may take now; none without the social network.
    int availableToGetCount() const;

    void clear() { giftRequests_.clear(); }

private:
    std::int64_t lastCallIncomingItems_ = 0; // milliseconds of the process
    std::uint32_t giftsAcceptedInSessionCount_ = 0;
    std::int64_t lastGiftAcceptedTimestampMillis_ = 0;
    std::vector<protocol::UnacceptedGiftMessage> giftRequests_;
};
