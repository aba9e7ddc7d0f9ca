// Around the cards of a round: the balls that were called, the power-up meter, the patterns that win, the state of the
// round, and the winners.
#pragma once
#include "runtime/controls/Control.h"

class BallsBar;
class GameUI;
class InfoDisplay;
class Minimap;
class NumbersTable;
class PowerupDisplay;
class WinnersPane;
class XButton;

/// As large as the stage. Its pieces slide in with each round.
class GameUIPanel : public Control {
public:
    enum class State {
        STATE_NONE,
        STATE_GAME,
        STATE_TO_RESULTS,
    };
    using enum State;

    explicit GameUIPanel(GameUI* gameUI);
    ~GameUIPanel() override;

    /// STATE_NONE before the first round. Each time that it is set to STATE_GAME another round begins, whatever is shown.
    State state() const { return state_; }
    void setState(State state);

    /// From 1 to 75. Those that were called before the player came are not animated.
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

    /// The tutorial has lifted the meter above everything else.
    void takePowerupBarBack();

    GameUI* gameUI() const { return gameUI_; }
    BallsBar* ballsBar() const { return ballsBar_; }
    PowerupDisplay* powerupBar() const { return powerupBar_; }
    WinnersPane* winnersPane() const { return winnersPane_; }
    InfoDisplay* infoDisplay() const { return infoDisplay_; }
    /// Tablets have one.
    NumbersTable* numbersTable() const { return numbersTable_; }
    /// While there are cards out of sight.
    XButton* cardScrollButton() const { return cardScrollButton_; }

protected:
    void draw() override;

private:
    void resize();
    void resizeInfo();
    void makeNumbersTable();
    void alignCardScrollButton();
    void onOrientationChanged();
    void onCardScrollButton();

    void enterRound();
    void leaveRound();
    void reset(bool isStartGame);
    void moveAway();
    void appear();

    // Where the pieces rest
    double powerupBarX() const;
    double infoDisplayX() const;
    double numbersTableX() const;
    double menuButtonX() const;
    double minimapX() const;
    double cardScrollButtonX() const;

    State state_ = STATE_NONE;
    Weak<GameUI> gameUI_;
    Ref<View> pieces_;
    Ref<BallsBar> ballsBar_;
    Ref<PowerupDisplay> powerupBar_;
    Ref<View> menuMinimapContainer_;
    Ref<Minimap> minimap_;
    Ref<XButton> menuButton_;
    Ref<InfoDisplay> infoDisplay_;
    Ref<WinnersPane> winnersPane_;
    Ref<NumbersTable> numbersTable_;
    Ref<XButton> cardScrollButton_;
};
