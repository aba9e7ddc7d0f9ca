#include "game/features/round/GameUI.h"

#include "game/audio/SoundManager.h"
#include "game/core/DelayCallUtils.h"
#include "game/core/LayoutHelper.h"
#include "game/features/round/GameScreen.h"
#include "game/features/round/card/GameCard.h"
#include "game/features/round/card/GameCardsViewNew.h"
#include "game/features/round/hud/BingoAnimation.h"
#include "game/features/round/hud/GameUIPanel.h"
#include "game/features/round/hud/PowerupDisplay.h"
#include "game/features/round/hud/ReadyGo.h"
#include "game/features/round/hud/ScreenCatScooter.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/Card.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/powerups/Powerup.h"
#include "game/models/room/Room.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/FadeQuad.h"

namespace {

constexpr double CARDS_DELAY = 0.5;
constexpr double READY_GO_DELAY = 0.7;
constexpr double READY_GO_TIME = 2.2;
constexpr double DROP_SCORES_DELAY = 1.75;

struct Burst {
    double delay;
    int type;
    Point place; // relative to the card's centre, in design pixels (720p)
};

constexpr int MEDIUM = EffectsManager::COLORED_STARS_SQUARES_LOZENGE_TYPE_MEDIUM;
constexpr int BIG = EffectsManager::COLORED_STARS_SQUARES_LOZENGE_TYPE_BIG;
constexpr std::array bursts{
    Burst{0.35, BIG, {0, 0}},
    Burst{0.45, MEDIUM, {-165, -190}},
    Burst{0.55, MEDIUM, {140, 190}},
    Burst{0.65, MEDIUM, {-170, 157}},
    Burst{0.70, MEDIUM, {180, -170}},
    Burst{1.27, BIG, {0, 0}},
};
constexpr double BLINK_DELAY = 1.28, BLINK_TIME = 0.3;
constexpr double SHAKE_DELAY = 1.34;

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

GameUI* GameUI::current()
{
    const GameScreen* screen = GameScreen::current();
    return screen ? screen->gameUI() : nullptr;
}

void GameUI::draw()
{
    gameUIPanel_->setSize(ownWidth(), ownHeight());
    gameUIPanel_->invalidate(SIZE);
    gameCardsView_->resize(true);
    if (gameUIPanel_->powerupBar()->parent() == topLayer_)
        pointAtPowerupBar();
    for (const auto& animation : bingoAnimations_)
        animation->resize();
}

void GameUI::show(bool showReadyGo)
{
    validate();
    cleanBingoAnimations();
    gameManager()->chestsData()->closeOpenAndTakeOutDialogs(CARDS_DELAY);
    gameCardsView_->createCards(true, CARDS_DELAY);
    gameCardsView_->setVisible(true);
    addChildAt(gameUIPanel_, 0);
    gameUIPanel_->setState(GameUIPanel::STATE_GAME);
    gameUIPanel_->enableControls();
    showIntro(showReadyGo);
}

void GameUI::showIntro(bool showReadyGo)
{
    const StakeData* stake = Room::current() ? Room::current()->stakeData() : nullptr;
    if (stake && stake->scorePowerupsDropped > 0) {
        make<ScreenCatScooter>()->show(topLayer_);
        gameScreen_->controller()->dropScores(stake->scorePowerupsDropped, DROP_SCORES_DELAY);
    } else if (showReadyGo) {
        make<ReadyGo>()->show(this, READY_GO_DELAY);
        animationClock.delayedCall(READY_GO_TIME, {this, [this] { dispatchEvent(READY_GO_COMPLETE); }});
    }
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

// Bingos

void GameUI::showBadBingo(std::uint32_t cardId)
{
    gameCardsView_->showBadBingo(cardId);
}

void GameUI::showBingo(std::uint32_t cardId)
{
    SoundManager::instance()->playSfx(SoundAsset::Bingo());
    gameCardsView_->showBingo(cardId);
    if (GameCard* card = gameCardsView_->getCardById(cardId))
        celebrate(card);
}

void GameUI::debugShowBingoOnRandomCard()
{
    if (GameCard* card = gameCardsView_->debugGetRandomCard()) {
        gameCardsView_->showBingo(card->card()->cardId);
        celebrate(card);
    }
}

void GameUI::celebrate(GameCard* card)
{
    const auto animation = make<BingoAnimation>(this, card,
        Callback<BingoAnimation*>(this,
            [this, card = Ref(card)](BingoAnimation* ended) { onBingoAnimationComplete(ended, card); }));
    animation->play();
    bingoAnimations_.push_back(animation);

    const double scale = card->scale();
    for (const Burst& burst : bursts) {
        const Point at{std::trunc(card->x() + burst.place.x * scale * pxScale()),
            std::trunc(card->y() + burst.place.y * scale * pxScale())};
        later(burst.delay, {this, [this, at, scale, type = burst.type, below = animation->minChildIndex()] {
            EffectsManager::showParticleColoredStarsSquaresLozenge(this, scale, at.x, at.y, type, below);
        }});
    }
    later(BLINK_DELAY, {card, [card = Ref(card)] { card->blinkFadeImage(0, BLINK_TIME); }});
    later(SHAKE_DELAY, {this, [this, card = Ref(card)] {
        gameScreen_->shakeBackground(ResizeUtils::SHAKE_X_Y_SHRINK);
        gameUIPanel_->jumpUI();
        card->shake();
    }});
}

void GameUI::later(double delay, const Callback<>& call)
{
    DelayCallUtils::add(animationClock.delayedCall(delay, call), DELAY_CALL_GAME_UI_BUNDLE);
}

void GameUI::onBingoAnimationComplete(BingoAnimation* animation, GameCard* card)
{
    card->showBingoImage();
    std::erase(bingoAnimations_, animation);
    if (bingoAnimations_.empty())
        gameCardsView_->commitScrollToNonBlockedCards(0.45);
}

void GameUI::forceFinishBingoAnimations()
{
    DelayCallUtils::cleanBundle(DELAY_CALL_GAME_UI_BUNDLE);
    for (const auto& animation : std::exchange(bingoAnimations_, {}))
        animation->forceComplete(false);
}

void GameUI::cleanBingoAnimations()
{
    DelayCallUtils::cleanBundle(DELAY_CALL_GAME_UI_BUNDLE);
    for (const auto& animation : std::exchange(bingoAnimations_, {}))
        animation->forceComplete(true);
}

// Power-up tutorial step

void GameUI::tutorialStepShowPowerupBall()
{
    PowerupDisplay* meter = gameUIPanel_->powerupBar();
    topLayer_->setTouchable(true);
    FadeQuad::show(topLayer_, 0.2, 0.8, true,
        {this,
            [this, meter = Ref(meter)] {
        meter->usePowerup();
        tutorialStepHidePowerupBall();
    }},
        2000);
    topLayer_->addChild(Ref(meter));
    pointAtPowerupBar();
}

void GameUI::pointAtPowerupBar()
{
    const double unit = gameUILayoutScale();
    gameManager()->tutorialManager()->showHand(
        topLayer_, layoutHelper()->stageWidth() - 120 * unit, 110 * unit, 0.5, -std::numbers::pi / 4);
}

void GameUI::tutorialStepHidePowerupBall()
{
    topLayer_->setTouchable(false);
    FadeQuad::hide(0.2);
    gameUIPanel_->takePowerupBarBack();
    gameManager()->tutorialManager()->hideHand();
}
