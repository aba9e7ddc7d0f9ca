// Who leads the tournament, and where the player is.
#pragma once
#include "game/GameManager.h"
#include "game/dialogs/BaseDialog.h"
#include "game/models/tournament/TournamentData.h"
#include "game/utils/StringUtils.h"

class LeaderboardDialog : public BaseDialog {
public:
    LeaderboardDialog() : BaseDialog(DialogProperties::TOURNEY_LEADERBOARD)
    {
        properties().title = StringUtils::upperCase(gameManager()->tournamentData()->currentTournamentName());
    }
};
