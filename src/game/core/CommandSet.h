// Composite commands that run their members in parallel or in sequence.
#pragma once
#include "game/core/CommandBase.h"

/// Finishes when all members have ended. Fails as soon as a member fails, unless that member has finishOnFail set (see
/// CommandBase). When the set fails, members that are already running continue.
class CommandSet : public CommandBase {
public:
    /// Adds a member. Must be called before execute(). Returns this set.
    CommandSet* addCommandToSet(Ref<CommandBase> command);

protected:
    void stopInternal() override;
    /// Returns false without starting the member if the set is stopped, or the member is running or has ended.
    bool executeCommandInSet(CommandBase* member);
    /// Updates the progress. Finishes the set if all members have ended, or fails it if one has failed (see above).
    void checkIfFinished();
    // Despite their names, these are not setters: they run when a member (element) of the set has finished or failed.
    virtual void setElementFinishCallback() { checkIfFinished(); }
    void setElementFailCallback() { checkIfFinished(); }

    std::vector<Ref<CommandBase>> setToExecute_; // the members
    bool setStopped_ = false; // the set was stopped or has failed, so it starts no more members
};

using ICommandSet = CommandSet;

/// Runs all members in parallel. Finishes immediately if there is nothing to start.
class ParallelCommandSet : public CommandSet {
protected:
    void startExecution() override;
};

/// Runs the members one after another.
class SequentialCommandSet : public CommandSet {
protected:
    void startExecution() override;
    void setElementFinishCallback() override;

private:
    void executeNextCommand();

    std::size_t currentCommandIndex_ = 0;
};
