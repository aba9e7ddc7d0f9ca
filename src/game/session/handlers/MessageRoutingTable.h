// Which command acts on which message of the server.
#pragma once
#include "game/core/CommandBase.h"

struct MessageRoutingTable {
    /// A new command; none for messages that the game does not expect.
    static Ref<CommandBase> getHandlingCommand(const google::protobuf::Message& message);
};
