// Reports to the server which gifts the player has accepted or dismissed in the inbox.
#pragma once
#include "game/net/SendMessageToServerCommandBase.h"

class SendGiftsAccepted : public SendMessageToServerCommandBase {
public:
    /// `requestIDList` contains the IncomingGiftData::requestID of each gift.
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
