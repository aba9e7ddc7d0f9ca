// The gifts that friends have sent the player. Polls the server for them, assigns their cash values, enforces
// the collection limit and collects them.
#pragma once
#include "game/models/gifts/AccumulatedGiftContents.h"
#include "game/models/gifts/GiftGenerationStrategy.h"
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/Resettable.h"

#include <set>

/// New gifts get their cash values from the cash table, a list of amounts (see GiftGenerationStrategy).
///
/// There are two periods. The acceptance cycle (called a session in some names) is stored by the server and limits
/// how many gifts can be collected. The cash table period is stored in the client data. The cash table is reset
/// whenever a new period of either kind begins.
///
/// A gift is first accepted or thrown away in the inbox (see addToProvisionallyAcceptedGifts()). Later it is
/// collected together with others: the cash of the accepted ones is credited, and all of them are removed.
class GiftsModel : public EventDispatcher {
public:
    /// A list of gifts has arrived, with or without new ones.
    static constexpr EventType<> GIFTS_DESERIALIZED{"giftsDeserialized"};
    /// availableToGetCount() may have changed.
    static constexpr EventType<> EVENT_CHANGE_AVAILABLE_TO_GET{"EVENT_CHANGE_AVAILABLE_TO_GET"};

    static constexpr int CALL_INCOMING_ITEMS_TIMEOUT = 30000; // milliseconds between polls
    static constexpr std::int64_t PLAYER_CAN_COLLECT_GIFTS_PERIOD_MILLIS = 82'800'000; // the acceptance cycle
    static constexpr int GIFT_HARD_LIMIT = 80; // gifts in each acceptance cycle
    static constexpr std::int64_t UPDATE_CASH_TABLE_PERIOD = 82'800; // seconds

    // These return the last three constants or, in a development build, smaller values.
    static std::int64_t giftAcceptTimeout();
    static int giftHardLimit();
    static std::int64_t updateCashTablePeriod();

    /// If true, gifts are polled and counted even while the social network is not connected.
    static inline Resettable<bool> DEBUG_MODE{false};

    using UnacceptedGifts = google::protobuf::RepeatedPtrField<protocol::UnacceptedGiftMessage>;

    GiftsModel();

    /// Requests the waiting gifts from the server, unless the player is in a round or the last request was
    /// recent. `ignoreLastCallTimeout` skips the second condition. Cheap enough for every frame.
    void callIncomingItems(bool ignoreLastCallTimeout = false);

    /// Restores the acceptance cycle and the cash table's state. The client data must already be loaded.
    void parseSignInMessage(const protocol::SignInOkMessage& message);
    /// Adds the gifts whose request ids are new and assigns their cash values.
    void deserializeUnacceptedGifts(const UnacceptedGifts& gifts);

    /// All gifts that are not collected yet, oldest first, including the provisionally accepted ones.
    const IncomingGifts& giftRequests() const { return giftRequests_; }
    /// The size of giftRequests().
    int availableToAccept() const { return int(giftRequests_.size()); }

    /// Returns the gifts that the inbox lists: those that the player has neither accepted nor thrown away,
    /// and no more than the acceptance cycle still allows.
    IncomingGifts getUncollectedGifts() const;
    /// Returns the size of getUncollectedGifts(), or 0 if the social network is not connected.
    int availableToGetCount() const;
    /// Whether the player has collected the maximum of the current acceptance cycle.
    bool limitReached() const;
    /// Milliseconds until the acceptance cycle ends; 0 if none is running.
    std::int64_t timeToWaitForNextGift() const;

    /// Gifts that were accepted or thrown away in the inbox and are not collected yet.
    const IncomingGifts& provisionallyAcceptedGifts() const { return provisionallyAcceptedGifts_; }
    /// Call this when the player accepts a gift or throws it away. For a gift that is thrown away, set
    /// IncomingGiftData::cancelled first.
    void addToProvisionallyAcceptedGifts(IncomingGiftData* gift);
    /// Collects the provisionally accepted gifts. Credits the cash of those that were not thrown away, and
    /// reports all of them to the server as handled. The lobby bars show the cash only later (see
    /// ReservedCount).
    AccumulatedGiftContents collectAcceptedInSessionGifts();

    /// Saves the time at which the inbox was last shown.
    void registerInboxDialogShow();

    /// Removes all gifts from memory, before the game reloads. The saved state stays. `dispatchChangeEvent` dispatches
    /// EVENT_CHANGE_AVAILABLE_TO_GET.
    void clear(bool dispatchChangeEvent = true);

    /// Adds generated gifts, with cash values assigned as for real ones.
    void debugAddGifts(int count);

private:
    static constexpr std::int32_t NO_SEED = -1;

    static bool isActive();
    bool isCycleExpired() const;
    void addGifts(const IncomingGifts& gifts);
    void countInCycle(std::size_t gifts);
    /// `timestamp` is the start of the new cash table period, in seconds of server time. With 0, the next sign-in
    /// resets the table again.
    void resetCashTable(std::int64_t timestamp = 0);

    IncomingGifts giftRequests_, provisionallyAcceptedGifts_;
    std::set<std::string> processedRequestIDs_; // of all gifts received so far
    std::int64_t lastCallIncomingItems_ = 0; // uptime of the last request, in milliseconds

    // The cash table and its current period
    std::int32_t giftsSessionSeed_ = NO_SEED; // determines the values in the table
    std::int64_t giftsStartIndex_ = 0; // gifts collected in this period
    GiftGenerationStrategy::CashTable giftsCashTable_; // empty until it is built

    std::int64_t lastGiftAcceptedTimestampMillis_ = 0; // despite its name, the start of the acceptance cycle
    std::int64_t giftsAcceptedInSessionCount_ = 0; // gifts collected in this acceptance cycle
};
