// The HUD around the cards: the called balls, the power-up meter, the winning patterns, the round's counters and the
// winners.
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

/// Covers the stage. Its elements slide in at the start of each round.
class GameUIPanel : public Control {
public:
    enum class State {
        STATE_NONE, // before the first round
        STATE_GAME, // during a round
        STATE_TO_RESULTS, // fades out and leaves the stage, to make way for the results
    };
    using enum State;

    explicit GameUIPanel(GameUI* gameUI);
    ~GameUIPanel() override;

    /// Setting STATE_GAME always resets the HUD for a new round, even if that is already the state.
    State state() const { return state_; }
    void setState(State state);

    // In the next two functions, `animate` is false for balls and winners from before the player joined. They appear at
    // once.
    /// `number` is from 1 to 75.
    void addBall(std::uint32_t number, bool animate = true);
    void addWinner(const protocol::PlayerBingoedMessage& message, bool animate = true);
    /// Charges the power-up meter after a daub.
    void advancePowerup();
    /// Lets the player tap the power-up meter.
    void enableControls();
    /// Called when the round is over: disables the power-up meter and adds no more winners.
    void roundOverHandle();
    /// Briefly scales the HUD up.
    void jumpUI();

    /// Adds or removes the button that scrolls the cards. It is needed when some cards are off screen.
    void setScrollButtonEnabled(bool enabled);
    /// Changes the scroll button's image. `toBottom` is true if the cards are now scrolled to the bottom row.
    void setCardScrollButtonStyle(bool toBottom);

    /// Moves the meter back into the panel after the tutorial has highlighted it.
    void takePowerupBarBack();

    GameUI* gameUI() const { return gameUI_; }
    BallsBar* ballsBar() const { return ballsBar_; }
    /// The power-up meter.
    PowerupDisplay* powerupBar() const { return powerupBar_; }
    WinnersPane* winnersPane() const { return winnersPane_; }
    InfoDisplay* infoDisplay() const { return infoDisplay_; }
    /// Null except on tablets.
    NumbersTable* numbersTable() const { return numbersTable_; }
    /// Null unless some cards are off screen.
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
    /// `isStartGame` is true when a round begins and false when the panel makes way for the results.
    void reset(bool isStartGame);
    void moveOffScreen();
    void appear();

    // Resting positions
    double powerupBarX() const;
    double infoDisplayX() const;
    double numbersTableX() const;
    double menuButtonX() const;
    double minimapX() const;
    double cardScrollButtonX() const;

    State state_ = STATE_NONE;
    Weak<GameUI> gameUI_;
    Ref<View> elements_;
    Ref<BallsBar> ballsBar_;
    Ref<PowerupDisplay> powerupBar_;
    Ref<View> menuMinimapContainer_;
    Ref<Minimap> minimap_; // shows the winning patterns
    Ref<XButton> menuButton_;
    Ref<InfoDisplay> infoDisplay_;
    Ref<WinnersPane> winnersPane_;
    Ref<NumbersTable> numbersTable_;
    Ref<XButton> cardScrollButton_;
};
