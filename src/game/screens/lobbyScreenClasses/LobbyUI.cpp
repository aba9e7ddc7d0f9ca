#include "game/screens/lobbyScreenClasses/LobbyUI.h"

#include "game/controls/CashBar.h"
#include "game/controls/EnergyBar.h"
#include "game/controls/XpBar.h"
#include "game/screens/GameScreen.h"
#include "game/screens/gameScreenClasses/ConnectionProblemIndicator.h"
#include "game/utils/LayoutHelper.h"

namespace {

constexpr double APPEAR_TIME = 0.9;
constexpr double HIDE_TIME = 0.8;

}

LobbyUI::LobbyUI(GameScreen* gameScreen, std::string_view startState, Callback<> hideCallback)
    : state_(startState)
    , gameScreen_(gameScreen)
    , hideCallback_(std::move(hideCallback))
    , xpBar_(addChild(make<XpBar>()))
    , cashBar_(addChild(make<CashBar>()))
    , energyBar_(addChild(make<EnergyBar>()))
    , connectionProblemIndicator_(addChild(make<ConnectionProblemIndicator>()))
{
}

LobbyUI::~LobbyUI() = default;

void LobbyUI::setState(std::string_view state)
{
    if (state_ == state)
        return;
    state_ = state;
    invalidate(STATE);
}

void LobbyUI::draw()
{
    if (isInvalid(STATE))
        drawState();
    if (isInvalid(SIZE))
        resize();
}

void LobbyUI::drawState()
{
    if (state_ == STATE_FIRST_START) {
        state_ = STATE_LOBBY;
        animationClock.delayedCall(
            APPEAR_TIME, {this, [this] { dispatchEvent(EVENT_FIRST_START_COMPLETE); }});
    } else if (state_ == STATE_TO_GAME) {
        gameScreen_->closeSideMenu();
        animationClock.delayedCall(HIDE_TIME, hideCallback_);
    }
}

void LobbyUI::resize()
{
    const double unit = gameUILayoutScale();
    const double width = layoutHelper()->stageWidth();
    for (View* bar :
        {static_cast<View*>(xpBar_), static_cast<View*>(cashBar_), static_cast<View*>(energyBar_)})
        bar->setScale(layoutHelper()->independentScaleFromEtalonMin());
    xpBar_->setPosition(74 * unit, 13 * unit);
    cashBar_->setPosition(width - 428 * unit, 36 * unit);
    energyBar_->setPosition(width - 201 * unit, 36 * unit);
    connectionProblemIndicator_->setPosition(width / 2, layoutHelper()->stageHeight() / 2);
}
