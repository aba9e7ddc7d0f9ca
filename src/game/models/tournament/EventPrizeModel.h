// Prizes of live events that the player has not collected yet.
#pragma once
#include "runtime/core/EventDispatcher.h"

#include <set>

class EventPrizeModel : public EventDispatcher {
public:
    static constexpr EventType<> PRIZE_AVAILABLE{"prizeAvailable"};

    /// Each event pays once.
    void storeEventPrizes(const google::protobuf::RepeatedPtrField<protocol::EventPrizeMessage>& prizes);
    const std::vector<protocol::EventPrizeMessage>& getUncollectedPrizes() const
    {
        return uncollectedPrizes_;
    }

    /// True the first time since the player has signed in, however often the server offers the event's prize.
    bool takePrize(std::uint32_t eventId) { return takenPrizes_.insert(eventId).second; }
    bool isPrizeTaken(std::uint32_t eventId) const { return takenPrizes_.contains(eventId); }
    void forgetTakenPrizes() { takenPrizes_.clear(); }

private:
    std::set<std::uint32_t> takenPrizes_; // by their events
    std::vector<protocol::EventPrizeMessage> uncollectedPrizes_;
};
