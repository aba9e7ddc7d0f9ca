/*
 * Keeps the first prize stored for each event id, and dispatches the event even if a call added
 * nothing to a non-empty list.
 */
#include "game/models/tournament/EventPrizeModel.h"

void EventPrizeModel::storeEventPrizes(
    const google::protobuf::RepeatedPtrField<protocol::EventPrizeMessage>& prizes)
{
    for (const auto& prize : prizes)
        if (std::ranges::find(uncollectedPrizes_, prize.event_id(), &protocol::EventPrizeMessage::event_id)
            == uncollectedPrizes_.end())
            uncollectedPrizes_.push_back(prize);
    if (!uncollectedPrizes_.empty())
        dispatchEvent(PRIZE_AVAILABLE);
}
