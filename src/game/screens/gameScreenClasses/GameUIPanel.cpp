#include "game/screens/gameScreenClasses/GameUIPanel.h"

#include "game/screens/gameScreenClasses/GameUI.h"
#include "game/screens/gameScreenClasses/PowerupDisplay.h"

GameUIPanel::GameUIPanel(GameUI* gameUI) : gameUI_(gameUI), powerupBar_(addChild(make<PowerupDisplay>())) { }

GameUIPanel::~GameUIPanel() = default;

void GameUIPanel::setState(std::string_view state)
{
    if (state_ == state)
        return;
    state_ = state;
    invalidate(STATE);
}

void GameUIPanel::addBall(std::uint32_t, bool) { }

void GameUIPanel::addWinner(const protocol::PlayerBingoedMessage&, bool) { }

void GameUIPanel::advancePowerup()
{
    powerupBar_->advance();
}

void GameUIPanel::enableControls()
{
    powerupBar_->setTouchable(true);
}

void GameUIPanel::roundOverHandle()
{
    powerupBar_->setTouchable(false);
    powerupBar_->stripListeners();
}

void GameUIPanel::jumpUI() { }

void GameUIPanel::setScrollButtonEnabled(bool) { }

void GameUIPanel::setCardScrollButtonStyle(bool) { }
