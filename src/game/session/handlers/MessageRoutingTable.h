// Maps server message types to handler commands.
#pragma once
#include "game/core/CommandBase.h"

struct MessageRoutingTable {
    /// Returns a new handler, or null for an unexpected message type.
    static Ref<CommandBase> getHandlingCommand(const google::protobuf::Message& message);
};
