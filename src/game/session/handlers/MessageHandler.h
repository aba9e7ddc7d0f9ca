// Acts on one message of the server.
#pragma once
#include "game/core/CommandBase.h"

/// What is done with each kind of message stands in the files beside this one, by its subject.
template <class Kind>
class MessageHandler : public CommandBase {
public:
    using Message = Kind;

    explicit MessageHandler(const Message& message) : message_(message) { }

protected:
    void startExecution() override
    {
        releaseSelf(); // what is not done when this returns is never done
        handle();
    }

private:
    /// Finishes, unless it leaves the message alone.
    void handle();

    const Message message_;
};
