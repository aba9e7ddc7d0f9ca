#include "game/screens/ResultsUI.h"

#include "game/GameManager.h"
#include "game/controls/XButton.h"
#include "game/models/Player.h"
#include "game/screens/GameScreen.h"
#include "game/utils/LayoutHelper.h"

namespace {

constexpr double HIDE_GAME_UI_TIME = 0.58;
constexpr double SHOW_LOBBY_TIME = 0.23;
constexpr double REMOVE_TIME = 0.6;

}

ResultsUI::ResultsUI(GameScreen* gameScreen, RoundResults results, Callback<> hideGameUICallback,
    Callback<> showLobbyUICallback, Callback<> removeCallback)
    : gameScreen_(gameScreen)
    , results_(std::move(results))
    , hideGameUI_(std::move(hideGameUICallback))
    , showLobbyUI_(std::move(showLobbyUICallback))
    , remove_(std::move(removeCallback))
{
}

void ResultsUI::setState(std::string_view state)
{
    if (state_ == state)
        return;
    state_ = state;
    invalidate(STATE);
}

void ResultsUI::draw()
{
    if (!isInvalid(STATE))
        return;
    if (state_ == STATE_RESULTS) {
        animationClock.delayedCall(HIDE_GAME_UI_TIME, hideGameUI_);
        auto* next = addChild(make<XButton>(XButtonStyle::GreenButtonNext, "NEXT"));
        next->setPosition((layoutHelper()->stageWidth() - next->width()) / 2,
            layoutHelper()->stageHeight() - next->height() * 1.5);
        next->addEventListener(TRIGGERED, {this, [this] { setState(STATE_TO_LOBBY); }});
    } else if (state_ == STATE_TO_LOBBY) {
        Player::current()->clearCards();
        Player::current()->clearEarned();
        animationClock.delayedCall(SHOW_LOBBY_TIME, showLobbyUI_);
        animationClock.delayedCall(REMOVE_TIME, remove_);
    }
}
