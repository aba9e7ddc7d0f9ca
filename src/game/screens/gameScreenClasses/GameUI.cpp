#include "game/screens/gameScreenClasses/GameUI.h"

#include "game/models/powerups/Powerup.h"
#include "game/screens/GameScreen.h"
#include "game/screens/gameScreenClasses/GameCardsViewNew.h"
#include "game/screens/gameScreenClasses/GameUIPanel.h"

namespace {

constexpr double CARDS_DELAY = 0.5;

}

GameUI::GameUI(GameScreen* gameScreen)
    : gameScreen_(gameScreen)
    , gameUIPanel_(make<GameUIPanel>(this))
    , gameCardsView_(make<GameCardsViewNew>(this))
    , topLayer_(make<View>())
{
    addChild(gameUIPanel_);
    addChild(gameCardsView_);
    addChild(topLayer_);
    topLayer_->setTouchable(false);
}

GameUI::~GameUI() = default;

void GameUI::show(bool /*showReadyGo*/)
{
    validate();
    gameCardsView_->createCards(true, CARDS_DELAY);
    gameCardsView_->setVisible(true);
    addChildAt(gameUIPanel_, 0);
    gameUIPanel_->setState(GameUIPanel::STATE_GAME);
    gameUIPanel_->enableControls();
}

void GameUI::hide()
{
    gameUIPanel_->setState(GameUIPanel::STATE_TO_RESULTS);
    forceFinishBingoAnimations();
    gameCardsView_->setVisible(false);
    gameCardsView_->destroyCards();
}

void GameUI::roundOverHandle()
{
    gameCardsView_->roundOverHandle();
    gameUIPanel_->roundOverHandle();
}

void GameUI::showBingo(std::uint32_t cardId)
{
    gameCardsView_->showBingo(cardId);
}

void GameUI::showBadBingo(std::uint32_t cardId)
{
    gameCardsView_->showBadBingo(cardId);
}

void GameUI::addWinner(const protocol::PlayerBingoedMessage& message)
{
    gameUIPanel_->addWinner(message);
}

void GameUI::addBall(std::uint32_t number)
{
    gameUIPanel_->addBall(number);
    gameCardsView_->addBall(number);
}

void GameUI::advancePowerup()
{
    gameUIPanel_->advancePowerup();
}

void GameUI::addPowerupToCards(const std::string& powerup, const std::string& tweenStyle)
{
    gameCardsView_->addPowerUp(powerup, tweenStyle);
}

void GameUI::debugAddPowerUpToCards(const std::string& powerup)
{
    gameCardsView_->addPowerUp(powerup.empty() ? Powerup::debugGetRandom() : powerup);
}

void GameUI::scrollCards()
{
    gameCardsView_->toggleScrollCards();
    forceFinishBingoAnimations();
}

GameCard* GameUI::getCardByCardModel(const Card* card) const
{
    return gameCardsView_->getCardByCardModel(card);
}

void GameUI::draw()
{
    gameUIPanel_->setSize(ownWidth(), ownHeight());
    gameCardsView_->resize(true);
}
