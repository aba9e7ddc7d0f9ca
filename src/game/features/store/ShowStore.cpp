#include "game/features/store/ShowStore.h"

#include "game/logging/sosTrace.h"

void ShowStore::startExecution()
{
    sosTrace("There is no store yet", mode_, overCurrent_, SOSLog::WARNING);
    finish();
}
