// Prizes of live events that the player has not collected yet.
#pragma once
#include "runtime/core/EventDispatcher.h"

class EventPrizeModel : public EventDispatcher {
public:
    static constexpr EventType<> PRIZE_AVAILABLE{"prizeAvailable"};

    /// Each event pays once.
    void storeEventPrizes(const google::protobuf::RepeatedPtrField<protocol::EventPrizeMessage>& prizes);
    const std::vector<protocol::EventPrizeMessage>& getUncollectedPrizes() const
    {
        return uncollectedPrizes_;
    }

private:
    std::vector<protocol::EventPrizeMessage> uncollectedPrizes_;
};
