#include "game/commands/dialogCommands/ShowInboxDialog.h"

#include "game/sosTrace.h"

void ShowInboxDialog::startExecution()
{
    sosTrace("There is no inbox yet", type_, SOSLog::WARNING);
    finish();
}
