#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"

#include "game/GameManager.h"
#include "game/models/Player.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/quests/QuestModel.h"

void UpdateLobbyBarsTrueValue::startExecution()
{
    constexpr double SECONDS_PER_BAR = 0.65;
    double delay = delay_;
    Player* player = Player::current();
    if (player && player->reservedCashCount()) {
        player->cleanReservedCashCount(delay);
        delay += SECONDS_PER_BAR;
    }
    if (player && player->reservedDustCount()) {
        player->cleanReservedDustCount(delay);
        delay += SECONDS_PER_BAR;
    }
    gameManager()->powerupModel()->cleanReservedPowerupsCount(delay);
    gameManager()->questModel()->cleanReservedProgress(delay);
    finish();
}
