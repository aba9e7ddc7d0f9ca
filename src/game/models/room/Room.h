// The room that the player has joined, and its current round.
#pragma once
#include "game/models/game/DaubStreakData.h"
#include "game/models/game/StakeData.h"
#include "game/models/room/RoomType.h"
#include "runtime/core/Clock.h"
#include "runtime/core/EventDispatcher.h"

/// Points in time are in server milliseconds, and 0 if unset.
class Room : public EventDispatcher {
public:
    static constexpr const char* UNKNOWN_ROUND_ID = "unknown";
    /// Switches on the bonus points for a streak of quick daubs.
    static constexpr bool DAUB_STREAKS_ENABLED = false;
    /// Dispatched when the stake changes.
    static constexpr EventType<> CHANGE{"change"};
    /// Dispatched when the estimated ball count advances.
    static constexpr EventType<> EVENT_ROUND_STATE_UPDATE{"EVENT_ROUND_STATE_UPDATE"};

    /// Null before the first room is joined and after the models are reset.
    static const Ref<Room>& current();
    static void setCurrent(Room* room);

    explicit Room(const protocol::RoomMessage& message);
    void updateFromRoomMessage(const protocol::RoomMessage& message);

    RoomType* roomType() const { return roomType_; }
    void setRoomType(RoomType* type) { roomType_ = type; }

    // The event (see EventInfo) whose rules applied when the player joined the room. RoomType::activeEvent() returns
    // the one in effect now.
    bool hasActiveEvent() const { return hasActiveEvent_; }
    void setHasActiveEvent(bool has) { hasActiveEvent_ = has; }
    const std::string& activeEventName() const { return activeEventName_; }
    void setActiveEventName(std::string name) { activeEventName_ = std::move(name); }
    EventInfo* activeEvent() const { return activeEvent_; }
    void setActiveEvent(EventInfo* event) { activeEvent_ = event; }

    // The round's state, as last reported by the server
    bool isRoundRunning() const { return isRoundRunning_; }
    std::uint32_t playersCount() const { return playersCount_; }
    /// The number of cards that all players together have in the round.
    std::uint32_t roundCardsCount() const { return roundCardsCount_; }
    /// The number of bingos that can still be won in the round.
    std::uint32_t bingosLeft() const { return bingosLeft_; }
    /// Sent by the server, but not used by the client.
    bool acceptNewPlayers() const { return acceptNewPlayers_; }
    bool hasRoundStartsIn() const { return hasRoundStartsIn_; }
    /// The seconds from lastUpdatedTimestamp() until the next round; only valid if hasRoundStartsIn().
    std::uint32_t roundStartsIn() const { return roundStartsIn_; }
    /// During the countdown, the time when the next round starts. During a round, that round's start time or 0.
    std::int64_t roundStartTime() const { return roundStartTime_; }
    void setRoundStartTime(std::int64_t time) { roundStartTime_ = time; }
    std::int64_t estimatedRoundEnd() const { return estimatedRoundEnd_; }
    std::int64_t lastUpdatedTimestamp() const { return lastUpdatedTimestamp_; }
    const std::string& roundID() const { return roundID_; }
    void setRoundID(std::string id) { roundID_ = std::move(id); }

    /// The numbers called so far, in order.
    std::vector<std::uint32_t>& numbers() { return numbers_; }
    /// The bingos of this round so far.
    std::vector<protocol::PlayerBingoedMessage>& bingoHistory() { return bingoHistory_; }

    /// The stake at which the player buys cards for a round; the lowest until they select another.
    StakeData* stakeData() const;
    void setStakeData(StakeData* stake);
    void resetStake();
    /// Returns the factor by which the stake multiplies the tournament points of this round.
    double getPointsBonusForCurrentCards() const;

    // The player's statistics for this round
    std::uint32_t cardsPlayed() const { return cardsPlayed_; }
    void setCardsPlayed(std::uint32_t count) { cardsPlayed_ = count; }
    std::int32_t cellsDaubed() const { return cellsDaubed_; }
    void setCellsDaubed(std::int32_t count) { cellsDaubed_ = count; }
    std::int32_t collectedPowerupsFromCards() const { return collectedPowerupsFromCards_; }
    void setCollectedPowerupsFromCards(std::int32_t count) { collectedPowerupsFromCards_ = count; }
    std::int32_t daubStreak() const { return daubStreak_; }
    void setDaubStreak(std::int32_t streak) { daubStreak_ = streak; }
    /// Returns the text style and bonus points for the current streak, or nothing if it is shorter than two daubs.
    std::optional<DaubStreakData> daubStreakData() const;

    // Players waiting for the next round receive no ball messages, so a timer estimates how many balls have
    // been called.

    /// The estimated number of balls called in the running round, or -1 if not counting.
    std::int32_t currentRoundBallsCount() const { return currentRoundBallsCount_; }
    /// Starts counting at the start of a round.
    void startBallsTimer();
    /// Starts counting after joining a running round.
    void initBallsTimerFromJoinOk(std::int64_t roundStartTime);
    void stopBallsTimer();

private:
    void countBallsFrom(std::int32_t count, std::int64_t nextBallTime);
    void countBall();

    Ref<RoomType> roomType_;
    bool hasActiveEvent_ = false;
    std::string activeEventName_;
    Ref<EventInfo> activeEvent_;

    bool isRoundRunning_ = false;
    std::uint32_t playersCount_ = 0;
    std::uint32_t roundCardsCount_ = 0;
    std::uint32_t bingosLeft_ = 0;
    bool acceptNewPlayers_ = false;
    bool hasRoundStartsIn_ = false;
    std::uint32_t roundStartsIn_ = 0;
    std::int64_t roundStartTime_ = 0;
    std::int64_t estimatedRoundEnd_ = 0;
    std::int64_t lastUpdatedTimestamp_ = 0;
    std::string roundID_ = UNKNOWN_ROUND_ID;
    std::vector<std::uint32_t> numbers_;
    std::vector<protocol::PlayerBingoedMessage> bingoHistory_;

    Ref<StakeData> stakeData_;
    std::uint32_t cardsPlayed_ = 0;
    std::int32_t cellsDaubed_ = 0;
    std::int32_t collectedPowerupsFromCards_ = 0;
    std::int32_t daubStreak_ = 0;

    std::int32_t currentRoundBallsCount_ = -1;
    std::int64_t nextBallTime_ = 0;
    ClockId ballsTimer_ = 0;
};
