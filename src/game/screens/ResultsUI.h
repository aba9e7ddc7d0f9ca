// What a round has brought the player, and where that takes him in the tournament.
#pragma once
#include "game/screens/RoundResults.h"
#include "runtime/controls/Control.h"

class GameScreen;

class ResultsUI : public Control {
public:
    static constexpr std::string_view STATE_RESULTS = "STATE_RESULTS";
    static constexpr std::string_view STATE_LEADERBOARD = "STATE_LEADERBOARD";
    static constexpr std::string_view STATE_TO_LOBBY = "STATE_TO_LOBBY";

    /// A developer looks at results that nobody has played.
    static inline bool DEBUG_MODE = false;

    /// Who made it is asked to hide the round beneath it, then to show the lobby, then to take it away.
    ResultsUI(GameScreen* gameScreen, RoundResults results, Callback<> hideGameUICallback,
        Callback<> showLobbyUICallback, Callback<> removeCallback);

    std::string_view state() const { return state_; }
    void setState(std::string_view state);

protected:
    void draw() override;

private:
    std::string_view state_;
    Weak<GameScreen> gameScreen_;
    RoundResults results_;
    Callback<> hideGameUI_, showLobbyUI_, remove_;
};
