#include "game/features/round/UsePowerup.h"

#include "game/GameManager.h"
#include "game/features/round/GameScreen.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/logging/sosTrace.h"
#include "game/models/Player.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/quests/QuestModel.h"
#include "game/net/ConnectionManager.h"

void UsePowerup::startExecution()
{
    const GameScreen* screen = GameScreen::current();
    if (!screen) {
        sosTrace("No game screen to use powerup!", SOSLog::ERROR);
        return fail();
    }
    PowerupModel* powerups = gameManager()->powerupModel();
    const bool isSpent = gameManager()->tutorialManager()->allTutorialLevelsPassed()
        && powerups->getPowerupCount(powerup_) > 0;
    Player* player = Player::current();
    player->setPowerupsUsedCount(player->powerupsUsedCount() + 1);
    player->setPowerupsUsedInRound(player->powerupsUsedInRound() + 1);
    powerups->addPowerup(powerup_, isSpent ? -1 : 0, "roundUse");
    gameManager()->questModel()->powerupUsed(powerup_);
    screen->controller()->usePowerup(powerup_);
    ConnectionManager::instance()->sendPlayerUpdateMessage();
    finish();
}
