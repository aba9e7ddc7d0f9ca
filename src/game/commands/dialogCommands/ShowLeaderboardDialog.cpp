#include "game/commands/dialogCommands/ShowLeaderboardDialog.h"

#include "game/sosTrace.h"

void ShowLeaderboardDialog::startExecution()
{
    sosTrace("There is no leaderboard yet", SOSLog::WARNING);
    finish();
}
