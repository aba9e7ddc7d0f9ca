// The command that handles one type of server message.
#pragma once
#include "game/core/CommandBase.h"

/// handle() is specialized for each message type in the neighboring files, grouped by topic.
template <class Kind>
class MessageHandler : public CommandBase {
public:
    using Message = Kind;

    explicit MessageHandler(const Message& message) : message_(message) { }

protected:
    void startExecution() override
    {
        releaseSelf(); // some handlers never call finish(), and their commands would leak
        handle();
    }

private:
    /// Handles the message and then calls finish(). A handler that ignores its message need not call finish().
    void handle();

    const Message message_;
};
