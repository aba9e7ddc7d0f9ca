// Prizes of live events that the player has not collected yet.
#pragma once
#include "runtime/core/EventDispatcher.h"

#include <set>

class EventPrizeModel : public EventDispatcher {
public:
    /// Dispatched by storeEventPrizes() if there are uncollected prizes.
    static constexpr EventType<> PRIZE_AVAILABLE{"prizeAvailable"};

    /// Stores at most one prize per event.
    void storeEventPrizes(const google::protobuf::RepeatedPtrField<protocol::EventPrizeMessage>& prizes);
    const std::vector<protocol::EventPrizeMessage>& getUncollectedPrizes() const
    {
        return uncollectedPrizes_;
    }

    /// Marks the event's prize as taken. Returns false if it was already taken since sign-in, so that a prize
    /// that the server offers again is not granted twice.
    bool takePrize(std::uint32_t eventId) { return takenPrizes_.insert(eventId).second; }
    bool isPrizeTaken(std::uint32_t eventId) const { return takenPrizes_.contains(eventId); }
    /// Called at sign-in.
    void forgetTakenPrizes() { takenPrizes_.clear(); }

private:
    std::set<std::uint32_t> takenPrizes_; // event ids
    std::vector<protocol::EventPrizeMessage> uncollectedPrizes_;
};
