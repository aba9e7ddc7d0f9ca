// Prizes of live events that the player has not collected yet.
#pragma once
#include "runtime/core/EventDispatcher.h"

#include <set>

class EventPrizeModel : public EventDispatcher {
public:
    static constexpr EventType<> PRIZE_AVAILABLE{"prizeAvailable"};

    /// Stores at most one prize per event.
    void storeEventPrizes(const google::protobuf::RepeatedPtrField<protocol::EventPrizeMessage>& prizes);
    const std::vector<protocol::EventPrizeMessage>& getUncollectedPrizes() const
    {
        return uncollectedPrizes_;
    }

    /// Returns true only the first time per event since sign-in, even if the server offers the prize again.
    bool takePrize(std::uint32_t eventId) { return takenPrizes_.insert(eventId).second; }
    bool isPrizeTaken(std::uint32_t eventId) const { return takenPrizes_.contains(eventId); }
    void forgetTakenPrizes() { takenPrizes_.clear(); }

private:
    std::set<std::uint32_t> takenPrizes_; // event ids
    std::vector<protocol::EventPrizeMessage> uncollectedPrizes_;
};
