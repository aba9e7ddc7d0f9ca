// Runs the handler command for a server message. MessageRoutingTable selects the handler.
#pragma once
#include "game/core/CommandBase.h"

class HandleMessage : public CommandBase {
public:
    explicit HandleMessage(const google::protobuf::Message& message);

protected:
    void startExecution() override;

private:
    void onExecutionFail();

    Ref<CommandBase> handler_; // null for an unhandled message type
};
