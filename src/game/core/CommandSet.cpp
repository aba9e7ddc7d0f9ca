#include "game/core/CommandSet.h"

#include "game/logging/sosTrace.h"

CommandSet* CommandSet::addCommandToSet(Ref<CommandBase> command)
{
    if (finished() || failed() || running())
        sosTrace("Adding command finished or running set " + toString(), SOSLog::WARNING);
    setToExecute_.push_back(std::move(command));
    return this;
}

void CommandSet::stopInternal()
{
    setStopped_ = true;
    for (const auto& member : std::vector(setToExecute_))
        member->stop();
}

bool CommandSet::executeCommandInSet(CommandBase* member)
{
    if (setStopped_ || member->finished() || member->failed() || member->running())
        return false;
    member->execute(
        {this, &CommandSet::setElementFinishCallback}, {this, &CommandSet::setElementFailCallback});
    return true;
}

void CommandSet::checkIfFinished()
{
    bool allDone = true;
    bool hardFailure = false;
    int done = 0;
    for (const auto& member : setToExecute_) {
        sosTrace(member->className() + ".failed : " + (member->failed() ? "true" : "false"));
        if (member->failed() && !member->finishOnFail())
            hardFailure = true;
        if (member->failed() ? member->finishOnFail() : member->finished())
            ++done;
        else
            allDone = false;
    }
    if (hardFailure && !finishOnFail()) {
        setStopped_ = true;
        fail();
    }
    if (!setToExecute_.empty())
        updateProgress(double(done) / double(setToExecute_.size()));
    if (allDone)
        finish();
}

void ParallelCommandSet::startExecution()
{
    bool started = false;
    for (const auto& member : std::vector(setToExecute_))
        started |= executeCommandInSet(member);
    if (!started)
        checkIfFinished();
}

void SequentialCommandSet::startExecution()
{
    currentCommandIndex_ = 0;
    executeNextCommand();
}

void SequentialCommandSet::executeNextCommand()
{
    while (currentCommandIndex_ < setToExecute_.size()) {
        const Ref<CommandBase> next = setToExecute_[currentCommandIndex_++];
        if (executeCommandInSet(next))
            return;
    }
    checkIfFinished();
}

void SequentialCommandSet::setElementFinishCallback()
{
    checkIfFinished();
    executeNextCommand();
}
