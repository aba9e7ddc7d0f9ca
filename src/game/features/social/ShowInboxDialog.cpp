#include "game/features/social/ShowInboxDialog.h"

#include "game/logging/sosTrace.h"

void ShowInboxDialog::startExecution()
{
    sosTrace("There is no inbox yet", type_, SOSLog::WARNING);
    finish();
}
