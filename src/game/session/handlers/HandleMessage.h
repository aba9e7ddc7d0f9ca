// Hands a message of the server to the command that acts on it.
#pragma once
#include "game/core/CommandBase.h"

class HandleMessage : public CommandBase {
public:
    explicit HandleMessage(const google::protobuf::Message& message);

protected:
    void startExecution() override;

private:
    void onExecutionFail();

    Ref<CommandBase> handler_; // none for a message that nobody acts on
};
