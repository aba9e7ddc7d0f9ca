// Base class of commands that send one message without waiting for a reply.
#pragma once
#include "game/core/CommandBase.h"

/// The message is dropped if there is no connection.
class SendMessageToServerCommandBase : public CommandBase {
protected:
    void startExecution() override;

    /// Return null to send nothing.
    virtual std::unique_ptr<google::protobuf::Message> createMessage() const { return nullptr; }
};
