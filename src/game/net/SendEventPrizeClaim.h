// Reports to the server that the player has claimed a tournament prize.
#pragma once
#include "game/net/SendMessageToServerCommandBase.h"

class SendEventPrizeClaim : public SendMessageToServerCommandBase {
public:
    explicit SendEventPrizeClaim(std::uint32_t eventId) : eventId_(eventId) { }

protected:
    std::unique_ptr<google::protobuf::Message> createMessage() const override
    {
        auto message = std::make_unique<protocol::ClaimEventPrizeMessage>();
        message->add_event_id(eventId_);
        return message;
    }

private:
    std::uint32_t eventId_;
};
