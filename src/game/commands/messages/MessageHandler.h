// Acts on one message of the server.
#pragma once
#include "game/commands/CommandBase.h"

template <class Kind>
class MessageHandler : public CommandBase {
public:
    using Message = Kind;

    explicit MessageHandler(const Message& message) : message_(message) { }

protected:
    void startExecution() final
    {
        holdNoLonger(); // what is not done when this returns is never done
        handle();
    }

    /// Finishes, unless it leaves the message alone.
    virtual void handle() = 0;

    const Message message_;
};
