#include "game/features/tournament/ShowTournamentEndAndReload.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/Player.h"
#include "game/models/tournament/TournamentData.h"

void ShowTournamentEndAndReload::startExecution()
{
    TournamentData* tournament = gameManager()->tournamentData();
    if (tournament->pendingTournamentChange()) {
        // At the old tournament's price
        if (Player::current())
            Player::current()->refundAndClearCards();
        tournament->setDataToPending();
        gameManager()->tutorialManager()->clearOnTournamentChange();
        if (Game* game = Game::current())
            game->showGameScreen();
    }
    finish();
}
