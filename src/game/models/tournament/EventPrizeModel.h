// Records which prizes of live events the player has taken, so that none is granted twice.
#pragma once
#include "runtime/core/EventDispatcher.h"

#include <set>

class EventPrizeModel : public EventDispatcher {
public:
    /// Dispatched by storeEventPrizes() if there are uncollected prizes.
    static constexpr EventType<> PRIZE_AVAILABLE{"prizeAvailable"};

    /// Adds prizes to the list of uncollected ones, skipping events that are already in it. The game does not use this
    /// list: a tournament's result comes with its prize.
    void storeEventPrizes(const google::protobuf::RepeatedPtrField<protocol::EventPrizeMessage>& prizes);
    const std::vector<protocol::EventPrizeMessage>& getUncollectedPrizes() const
    {
        return uncollectedPrizes_;
    }

    /// Marks the event's prize as taken, and returns true. Returns false if it was already taken since sign-in; the
    /// server may offer a prize again. Does not change the list of uncollected prizes.
    bool takePrize(std::uint32_t eventId) { return takenPrizes_.insert(eventId).second; }
    bool isPrizeTaken(std::uint32_t eventId) const { return takenPrizes_.contains(eventId); }
    /// Called at sign-in.
    void forgetTakenPrizes() { takenPrizes_.clear(); }

private:
    std::set<std::uint32_t> takenPrizes_; // event ids
    std::vector<protocol::EventPrizeMessage> uncollectedPrizes_;
};
