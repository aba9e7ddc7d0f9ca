// Around the cards of a round: the balls that were called, the power-up meter, the patterns that win, and the winners.
#pragma once
#include "runtime/controls/Control.h"

class GameUI;
class Minimap;
class PowerupDisplay;
class XButton;

class GameUIPanel : public Control {
public:
    static constexpr std::string_view STATE_GAME = "STATE_GAME";
    static constexpr std::string_view STATE_TO_RESULTS = "STATE_TO_RESULTS";

    explicit GameUIPanel(GameUI* gameUI);
    ~GameUIPanel() override;

    /// Empty before the first round.
    std::string_view state() const { return state_; }
    void setState(std::string_view state);

    /// Those that were called before the player came are not animated.
    void addBall(std::uint32_t number, bool animate = true);
    void addWinner(const protocol::PlayerBingoedMessage& message, bool animate = true);
    void advancePowerup();
    void enableControls();
    void roundOverHandle();
    /// Swells for a moment.
    void jumpUI();

    /// Whether there are cards out of sight.
    void setScrollButtonEnabled(bool enabled);
    /// The lower cards are shown.
    void setCardScrollButtonStyle(bool toBottom);

    PowerupDisplay* powerupBar() const { return powerupBar_; }

private:
    std::string_view state_;
    Weak<GameUI> gameUI_;
    Ref<PowerupDisplay> powerupBar_;
};
