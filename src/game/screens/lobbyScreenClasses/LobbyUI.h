// The lobby: what the player sees between rounds.
#pragma once
#include "runtime/controls/Control.h"

class CashBar;
class ConnectionProblemIndicator;
class EnergyBar;
class GameScreen;
class XpBar;

class LobbyUI : public Control {
public:
    /// The game screen has just come.
    static constexpr std::string_view STATE_FIRST_START = "STATE_FIRST_START";
    static constexpr std::string_view STATE_INIT = "stateInit";
    static constexpr std::string_view STATE_LOBBY = "stateLobby";
    static constexpr std::string_view STATE_BUY_CARDS = "stateBuyCards";
    static constexpr std::string_view STATE_WAIT_FOR_ROUND = "stateWaitForRound";
    /// It leaves the screen to the round.
    static constexpr std::string_view STATE_TO_GAME = "stateToGame";
    /// The game screen has just come, and the player has cards for the next round.
    static constexpr std::string_view STATE_AFTER_LOAD_TO_WAIT_FOR_ROUND =
        "STATE_AFTER_LOAD_TO_WAIT_FOR_ROUND";

    /// All of the lobby has flown in.
    static constexpr EventType<> EVENT_FIRST_START_COMPLETE{"firstStartComplete"};

    /// The callback comes when it has left the screen to the round, and takes it away.
    LobbyUI(GameScreen* gameScreen, std::string_view startState, Callback<> hideCallback);
    ~LobbyUI() override;

    std::string_view state() const { return state_; }
    void setState(std::string_view state);

    XpBar* xpBar() const { return xpBar_; }
    CashBar* cashBar() const { return cashBar_; }
    EnergyBar* energyBar() const { return energyBar_; }
    ConnectionProblemIndicator* connectionProblemIndicator() const { return connectionProblemIndicator_; }

protected:
    void draw() override;

private:
    void drawState();
    void resize();

    std::string_view state_;
    Weak<GameScreen> gameScreen_;
    Callback<> hideCallback_;
    Ref<XpBar> xpBar_;
    Ref<CashBar> cashBar_;
    Ref<EnergyBar> energyBar_;
    Ref<ConnectionProblemIndicator> connectionProblemIndicator_;
};
