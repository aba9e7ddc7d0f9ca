// Reports to the server that the player has accepted or discarded these gifts.
#pragma once
#include "game/net/SendMessageToServerCommandBase.h"

class SendGiftsAccepted : public SendMessageToServerCommandBase {
public:
    explicit SendGiftsAccepted(std::vector<std::string> requestIDList)
        : requestIDList_(std::move(requestIDList))
    {
    }

protected:
    std::unique_ptr<google::protobuf::Message> createMessage() const override
    {
        auto message = std::make_unique<protocol::GiftsAcceptedMessage>();
        message->mutable_request_ids()->Add(requestIDList_.begin(), requestIDList_.end());
        return message;
    }

private:
    std::vector<std::string> requestIDList_;
};
