#include "game/screens/gameScreenClasses/GameScreenController.h"

#include "game/Game.h"
#include "game/models/Player.h"
#include "game/screens/GameScreen.h"
#include "game/utils/ConnectionManager.h"

void GameScreenController::init()
{
    Game::addEventListener(
        ConnectionManager::BUY_CARDS_OK_EVENT, {this, &GameScreenController::onBuyCardsOk});
    Game::addEventListener(
        ConnectionManager::ROUND_STARTED_EVENT, {this, &GameScreenController::onRoundStarted});
}

void GameScreenController::destroy()
{
    dropCallbacks();
}

void GameScreenController::onBuyCardsOk()
{
    if (Player::current()->isActivePlayer())
        gameScreen_->showGame();
    else
        gameScreen_->goWaitForRound();
}

void GameScreenController::onRoundStarted()
{
    if (Player::current()->isActivePlayer())
        gameScreen_->showGame(true);
}
