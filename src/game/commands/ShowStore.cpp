#include "game/commands/ShowStore.h"

#include "game/sosTrace.h"

void ShowStore::startExecution()
{
    sosTrace("There is no store yet", mode_, overCurrent_, SOSLog::WARNING);
    finish();
}
