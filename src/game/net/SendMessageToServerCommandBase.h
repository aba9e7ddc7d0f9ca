// Says one thing to the server and awaits no answer.
#pragma once
#include "game/core/CommandBase.h"

/// Without a connection nothing is said, then or later.
class SendMessageToServerCommandBase : public CommandBase {
protected:
    void startExecution() override;

    /// None is not sent.
    virtual std::unique_ptr<google::protobuf::Message> createMessage() const { return nullptr; }
};
