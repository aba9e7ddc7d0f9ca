// The gifts that friends have sent the player. Polls the server for them, assigns their cash values, enforces
// the collection limit and collects them.
#pragma once
#include "game/models/gifts/AccumulatedGiftContents.h"
#include "game/models/gifts/GiftGenerationStrategy.h"
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/Resettable.h"

#include <set>

/// There are two independent periods. The acceptance cycle, stored by the server, limits how many gifts can
/// be collected. The cash table period, stored in the client data, decides when the table of cash values for
/// new gifts is reset.
class GiftsModel : public EventDispatcher {
public:
    /// A list of gifts has arrived, with or without new ones.
    static constexpr EventType<> GIFTS_DESERIALIZED{"giftsDeserialized"};
    /// availableToGetCount() may have changed.
    static constexpr EventType<> EVENT_CHANGE_AVAILABLE_TO_GET{"EVENT_CHANGE_AVAILABLE_TO_GET"};

    static constexpr int CALL_INCOMING_ITEMS_TIMEOUT = 30000; // milliseconds between polls
    static constexpr std::int64_t PLAYER_CAN_COLLECT_GIFTS_PERIOD_MILLIS = 82'800'000;
    static constexpr int GIFT_HARD_LIMIT = 80;
    static constexpr std::int64_t UPDATE_CASH_TABLE_PERIOD = 82'800; // seconds

    // The three constants above, or the smaller values of a development build.
    static std::int64_t giftAcceptTimeout();
    static int giftHardLimit();
    static std::int64_t updateCashTablePeriod();

    /// Polls and counts gifts without a connection to the social network.
    static inline Resettable<bool> DEBUG_MODE{false};

    using UnacceptedGifts = google::protobuf::RepeatedPtrField<protocol::UnacceptedGiftMessage>;

    GiftsModel();

    /// Polls the server, unless the player is in a round or the last poll was recent. Cheap enough for every frame.
    void callIncomingItems(bool ignoreLastCallTimeout = false);

    /// Restores the acceptance cycle and the cash table's state. The client data must already be loaded.
    void parseSignInMessage(const protocol::SignInOkMessage& message);
    /// Adds the gifts whose request ids are new and assigns their cash values.
    void deserializeUnacceptedGifts(const UnacceptedGifts& gifts);

    /// All gifts that are not collected yet, oldest first, including the provisionally accepted ones.
    const IncomingGifts& giftRequests() const { return giftRequests_; }
    int availableToAccept() const { return int(giftRequests_.size()); }

    /// Returns the gifts that the inbox may list within the cycle's limit.
    IncomingGifts getUncollectedGifts() const;
    /// Returns the size of getUncollectedGifts(), or 0 if the social network is not connected.
    int availableToGetCount() const;
    bool limitReached() const;
    /// Milliseconds until the acceptance cycle ends; 0 if none is running.
    std::int64_t timeToWaitForNextGift() const;

    /// Gifts that were accepted or thrown away in the inbox and are not collected yet.
    const IncomingGifts& provisionallyAcceptedGifts() const { return provisionallyAcceptedGifts_; }
    void addToProvisionallyAcceptedGifts(IncomingGiftData* gift);
    /// Credits the cash of the provisionally accepted gifts and reports them to the server as handled. The
    /// lobby bars show the cash only later (see ReservedCount).
    AccumulatedGiftContents collectAcceptedInSessionGifts();

    void registerInboxDialogShow();

    void clear(bool dispatchChangeEvent = true);

    /// Adds generated gifts, with cash values assigned as for real ones.
    void debugAddGifts(int count);

private:
    static constexpr std::int32_t NO_SEED = -1;

    static bool isActive();
    bool isCycleExpired() const;
    void addGifts(const IncomingGifts& gifts);
    void countInCycle(std::size_t gifts);
    void resetCashTable(std::int64_t timestamp = 0);

    IncomingGifts giftRequests_, provisionallyAcceptedGifts_;
    std::set<std::string> processedRequestIDs_;
    std::int64_t lastCallIncomingItems_ = 0; // uptime

    std::int32_t giftsSessionSeed_ = NO_SEED;
    std::int64_t giftsStartIndex_ = 0;
    GiftGenerationStrategy::CashTable giftsCashTable_; // empty until it is built

    std::int64_t lastGiftAcceptedTimestampMillis_ = 0; // start of the acceptance cycle
    std::int64_t giftsAcceptedInSessionCount_ = 0;
};
