#include "game/features/round/hud/GameUIPanel.h"

#include "game/Game.h"
#include "game/core/LayoutHelper.h"
#include "game/features/round/GameScreen.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCardsViewNew.h"
#include "game/features/round/hud/BallsBar.h"
#include "game/features/round/hud/InfoDisplay.h"
#include "game/features/round/hud/Minimap.h"
#include "game/features/round/hud/NumbersTable.h"
#include "game/features/round/hud/PowerupDisplay.h"
#include "game/features/round/hud/WinnersPane.h"
#include "game/models/room/Room.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/display/Quad.h"

namespace {

// Lengths are in design pixels (720p) unless noted otherwise.

constexpr double MENU_HIT_WIDTH = 135, MENU_HIT_HEIGHT = 160; // stage units
constexpr double MENU_HIT_TOP = -50;
constexpr double INFO_TABLE_GAP = 7;
constexpr double NOTCH = 49;

constexpr std::size_t POWERUP_BAR_INDEX = 1; // directly above the balls bar

bool isTablet()
{
    return layoutHelper()->isLargeScreen();
}

double hudScale()
{
    return layoutHelper()->independentScaleFromEtalonMin();
}

/// Adds the notch inset if the notch is on the right.
double rightMargin(double margin)
{
    return (margin + (layoutHelper()->isIPhoneXOrientationRight() ? NOTCH : 0)) * gameUILayoutScale();
}

Ref<XButton> makeMenuButton()
{
    auto button = make<XButton>(XButtonStyle::GameMenuButtonStyle);
    auto hitArea = make<Quad>(MENU_HIT_WIDTH, MENU_HIT_HEIGHT);
    hitArea->setAlpha(0);
    hitArea->setY(MENU_HIT_TOP * pxScale());
    button->addChild(hitArea);
    return button;
}

}

GameUIPanel::GameUIPanel(GameUI* gameUI)
    : gameUI_(gameUI)
    , elements_(addChild(make<View>()))
    , ballsBar_(elements_->addChild(make<BallsBar>(this)))
    , powerupBar_(elements_->addChild(make<PowerupDisplay>()))
    , menuMinimapContainer_(elements_->addChild(make<View>()))
    , minimap_(menuMinimapContainer_->addChild(make<Minimap>()))
    , menuButton_(menuMinimapContainer_->addChild(makeMenuButton()))
    , infoDisplay_(elements_->addChild(make<InfoDisplay>(gameUI)))
    , winnersPane_(elements_->addChild(make<WinnersPane>()))
{
    menuButton_->addEventListener(TRIGGERED, {this, [this] { gameUI_->gameScreen()->showSideMenu(); }});
    Game::addEventListener(Game::EVENT_ORIENTATION_CHANGED, {this, &GameUIPanel::onOrientationChanged});
}

GameUIPanel::~GameUIPanel() = default;

void GameUIPanel::draw()
{
    if (isInvalid(SIZE))
        resize();
    if (!isInvalid(STATE))
        return;
    if (state_ == STATE_GAME)
        enterRound();
    else if (state_ == STATE_TO_RESULTS)
        leaveRound();
}

void GameUIPanel::setState(State state)
{
    if (state_ == state && state != STATE_GAME)
        return;
    state_ = state;
    if (state_ == STATE_GAME)
        animationClock.removeTweens(this); // it may still be animating out of the last round
    invalidate(state_ == STATE_GAME ? STATE | SIZE : STATE);
}

// Layout

double GameUIPanel::powerupBarX() const
{
    return ownWidth() - powerupBar_->width() - (isTablet() ? 11 : 7) * gameUILayoutScale();
}

double GameUIPanel::infoDisplayX() const
{
    return ownWidth() - infoDisplay_->width() - rightMargin(isTablet() ? 13 : 17);
}

double GameUIPanel::numbersTableX() const
{
    return ownWidth() - numbersTable_->width() - rightMargin(14);
}

double GameUIPanel::menuButtonX() const
{
    return layoutHelper()->isIPhoneXOrientationLeft() ? 0 : -60 * pxScale();
}

double GameUIPanel::minimapX() const
{
    return (layoutHelper()->isIPhoneXOrientationLeft() ? 134 : 74) * pxScale();
}

double GameUIPanel::cardScrollButtonX() const
{
    return ownWidth() - cardScrollButton_->width() / 2 - 14 * gameUILayoutScale();
}

void GameUIPanel::resize()
{
    const double unit = gameUILayoutScale();
    for (View* element : std::initializer_list<View*>{
             ballsBar_, powerupBar_, minimap_, menuButton_, infoDisplay_, numbersTable_, cardScrollButton_})
        if (element)
            animationClock.removeTweens(element);

    powerupBar_->setScale(hudScale());
    powerupBar_->setPosition(powerupBarX(), (isTablet() ? 9 : 5) * unit);
    ballsBar_->setScale(hudScale());
    ballsBar_->setPosition(6 * unit, 3 * unit);
    ballsBar_->setWidth(ownWidth() - powerupBar_->width() - 24 * unit);
    ballsBar_->invalidate(SIZE);

    menuMinimapContainer_->setScale(hudScale());
    menuMinimapContainer_->setPosition(0, ballsBar_->y() + ballsBar_->height() + 6 * unit);
    menuButton_->setPosition(menuButtonX(), (isTablet() ? 11 : 0) * pxScale());
    minimap_->setPosition(minimapX(), (isTablet() ? 21 : 10) * pxScale());

    winnersPane_->setScale(hudScale());
    winnersPane_->setPosition(0,
        menuMinimapContainer_->y()
            + ((layoutHelper()->isIPhoneX() ? -5 : 0) + (isTablet() ? 138 : 122)) * unit);
    winnersPane_->resize();

    resizeInfo();
    if (cardScrollButton_)
        alignCardScrollButton();
}

void GameUIPanel::resizeInfo()
{
    const double unit = gameUILayoutScale();
    const double y = (isTablet() ? 180 : 171) * unit;
    infoDisplay_->resize();
    double scale = hudScale();
    if (isTablet()) {
        if (!numbersTable_)
            makeNumbersTable();
        // Scale both to fit above the bottom of the stage.
        const double space = ownHeight() - y - 6 * unit;
        scale = std::min(scale,
            space
                / (infoDisplay_->originalHeight() + NumbersTable::originalHeight() + INFO_TABLE_GAP * unit));
        numbersTable_->setScale(scale);
        numbersTable_->setPosition(
            numbersTableX(), y + infoDisplay_->originalHeight() * scale + INFO_TABLE_GAP * unit);
    } else if (numbersTable_) {
        numbersTable_->destroy();
        numbersTable_ = nullptr;
    }
    infoDisplay_->setScale(scale);
    infoDisplay_->setPosition(infoDisplayX(), y);
}

// A browser window can become large enough for the table in the middle of a round.
void GameUIPanel::makeNumbersTable()
{
    numbersTable_ = elements_->addChild(make<NumbersTable>());
    if (Room* room = Room::current())
        for (const std::uint32_t number : room->numbers())
            numbersTable_->addNumber(number);
}

void GameUIPanel::onOrientationChanged()
{
    const auto move = [](View* element, double x, Ease curve) -> Tween<View>& {
        animationClock.removeTweens(element);
        return animationClock.tween(element, 0.2, curve).to(X, x);
    };
    move(infoDisplay_, infoDisplayX(), Ease::out);
    if (numbersTable_)
        move(numbersTable_, numbersTableX(), Ease::out);
    move(menuButton_, menuButtonX(), Ease::out);
    move(minimap_, minimapX(), Ease::outBack).rounded();
    winnersPane_->deviceOrientationChanged();
}

// Entering and leaving rounds

void GameUIPanel::enterRound()
{
    reset(true);
    if (Room* room = Room::current()) {
        for (const std::uint32_t number : room->numbers())
            addBall(number, false);
        for (const auto& bingo : room->bingoHistory())
            addWinner(bingo, false);
    }
    moveOffScreen();
    appear();
}

void GameUIPanel::leaveRound()
{
    reset(false);
    animationClock.tween(this, 0.05).to(ALPHA, 0).onComplete({this, &View::removeFromParent});
}

void GameUIPanel::reset(bool isStartGame)
{
    takePowerupBarBack();
    powerupBar_->reset();
    ballsBar_->reset(isStartGame);
    winnersPane_->reset(isStartGame);
    if (numbersTable_)
        numbersTable_->reset();
    infoDisplay_->reset(isStartGame);
    setCardScrollButtonStyle(false);
}

void GameUIPanel::takePowerupBarBack()
{
    elements_->addChildAt(powerupBar_, POWERUP_BAR_INDEX);
}

void GameUIPanel::moveOffScreen()
{
    const double unit = gameUILayoutScale();
    const double margin = std::trunc(10 * unit);
    // When joining a running round, drop the whole bar in, because it already holds many balls.
    const bool ballsAreCalled = Room::current() && !Room::current()->numbers().empty();
    if (ballsAreCalled)
        ballsBar_->setY(-160 * unit - margin);
    else
        ballsBar_->setX(-160 * unit - margin);
    minimap_->setX(-minimap_->width() - margin);
    menuButton_->setX(-menuButton_->width() - margin);
    powerupBar_->setX(ownWidth() + margin);
    infoDisplay_->setX(ownWidth() + margin);
    if (numbersTable_)
        numbersTable_->setX(ownWidth() + margin);
    if (cardScrollButton_)
        cardScrollButton_->setX(ownWidth() + margin + cardScrollButton_->width() / 2);
}

void GameUIPanel::appear()
{
    setAlpha(1);
    const auto slide = [](View* element, double x, double delay, Ease curve = Ease::outBack) -> Tween<View>& {
        return animationClock.tween(element, 0.2, curve).to(X, x).after(delay).rounded();
    };
    slide(ballsBar_, 6 * gameUILayoutScale(), 0.8).to(Y, 3 * gameUILayoutScale());
    slide(powerupBar_, powerupBarX(), 0.8);
    slide(minimap_, minimapX(), 0.9);
    slide(infoDisplay_, infoDisplayX(), 0.9);
    slide(menuButton_, menuButtonX(), 1.0, Ease::out);
    if (cardScrollButton_)
        slide(cardScrollButton_, cardScrollButtonX(), 1.1);
    if (numbersTable_)
        slide(numbersTable_, numbersTableX(), 1.1);
    winnersPane_->appear(1.1);
}

void GameUIPanel::addBall(std::uint32_t number, bool animate)
{
    ballsBar_->addBall(number, animate);
    if (numbersTable_)
        numbersTable_->addNumber(number);
    if (cardScrollButton_ && gameUI_->gameCardsView()->hasUndaubedNumbersInScrolledCards(number))
        EffectsManager::jump(cardScrollButton_,
            {.count = 4,
                .minScale = hudScale(),
                .maxScale = 1.2 * hudScale(),
                .timeIn = 0.12,
                .timeOut = 0.12,
                .delay = 1.7,
                .delayCount = 2,
                .delayOnStart = 0.3,
                .brightness = 2.5});
}

void GameUIPanel::addWinner(const protocol::PlayerBingoedMessage& message, bool animate)
{
    winnersPane_->addWinnerFromPlayerBingoedMessage(message, animate);
}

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
    winnersPane_->setBlockAddNewWinners(true);
}

void GameUIPanel::jumpUI()
{
    constexpr double peak = 1.05;
    animationClock.removeTweens(elements_);
    animationClock.tween(elements_, 0.04, Ease::in)
        .to(SCALE, peak)
        .to(X, ownWidth() * (1 - peak) / 2)
        .to(Y, ownHeight() * (1 - peak) / 2)
        .then(0.23, Ease::outBack)
        .to(SCALE, 1)
        .to(X, 0)
        .to(Y, 0);
}

// Card scroll button

void GameUIPanel::setScrollButtonEnabled(bool enabled)
{
    if (enabled == bool(cardScrollButton_))
        return;
    if (!enabled) {
        EffectsManager::removeJump(cardScrollButton_);
        cardScrollButton_->destroy();
        cardScrollButton_ = nullptr;
        return;
    }
    cardScrollButton_ = elements_->addChild(make<XButton>(XButtonStyle::CardScrollButtonUp));
    cardScrollButton_->centerPivot();
    cardScrollButton_->setHandCursor(true);
    cardScrollButton_->addEventListener(TRIGGERED, {this, &GameUIPanel::onCardScrollButton});
    alignCardScrollButton();
}

void GameUIPanel::alignCardScrollButton()
{
    const double unit = gameUILayoutScale();
    cardScrollButton_->setScale(hudScale());
    cardScrollButton_->setPosition(cardScrollButtonX(),
        ownHeight() - cardScrollButton_->height() / 2 - (layoutHelper()->isIPhoneX() ? 10 : 6) * unit);
}

void GameUIPanel::setCardScrollButtonStyle(bool toBottom)
{
    if (!cardScrollButton_)
        return;
    EffectsManager::removeJump(cardScrollButton_);
    cardScrollButton_->setStyle(
        toBottom ? XButtonStyle::CardScrollButtonDown : XButtonStyle::CardScrollButtonUp, "", "", true);
}

void GameUIPanel::onCardScrollButton()
{
    EffectsManager::removeJump(cardScrollButton_);
    gameUI_->scrollCards();
}
