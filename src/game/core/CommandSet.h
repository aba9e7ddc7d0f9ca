// Several commands that are one.
#pragma once
#include "game/core/CommandBase.h"

/// Ends when all members have ended; fails as soon as one has failed for good. Members that run then go on.
class CommandSet : public CommandBase {
public:
    CommandSet* addCommandToSet(Ref<CommandBase> command);

protected:
    void stopInternal() override;
    /// False when it is not to be started: the set has been stopped, or the member runs or has ended already.
    bool executeCommandInSet(CommandBase* member);
    void checkIfFinished();
    virtual void setElementFinishCallback() { checkIfFinished(); }
    void setElementFailCallback() { checkIfFinished(); }

    std::vector<Ref<CommandBase>> setToExecute_;
    bool setStopped_ = false;
};

using ICommandSet = CommandSet;

/// All at once. One without anything to start ends at once.
class ParallelCommandSet : public CommandSet {
protected:
    void startExecution() override;
};

/// One after the other.
class SequentialCommandSet : public CommandSet {
protected:
    void startExecution() override;
    void setElementFinishCallback() override;

private:
    void executeNextCommand();

    std::size_t currentCommandIndex_ = 0;
};
