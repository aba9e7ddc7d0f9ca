#include "game/features/tournament/ShowLeaderboardDialog.h"

#include "game/logging/sosTrace.h"

void ShowLeaderboardDialog::startExecution()
{
    sosTrace("There is no leaderboard yet", SOSLog::WARNING);
    finish();
}
