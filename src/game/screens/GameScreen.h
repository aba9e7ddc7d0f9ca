// The lobby, and the round when one is played.
#pragma once
#include "game/screens/gameScreenClasses/GameScreenController.h"
#include "runtime/display/View.h"

class GameScreen : public View {
public:
    static constexpr std::string_view STATE_PRE_GAME = "statePreGame";
    static constexpr std::string_view STATE_IN_GAME = "stateInGame";

    std::string_view state() const { return state_; }
    void setState(std::string_view state) { state_ = state; }

    GameScreenController* controller() const { return controller_; }

    /// Above everything else, dialogs too.
    View* frontLayer() const { return frontLayer_; }

private:
    std::string_view state_ = STATE_PRE_GAME;
    Ref<GameScreenController> controller_ = make<GameScreenController>();
    Ref<View> frontLayer_ = addChild(make<View>());
};
