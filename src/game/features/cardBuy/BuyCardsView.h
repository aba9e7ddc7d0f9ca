// The card purchase panel in the middle of the lobby. It starts as two piles of cards with the PLAY button, then sells
// cards for the next round at the selected stake and shows the waiting time.
#pragma once
#include "game/features/cardBuy/BuyCardsDeck.h"
#include "runtime/core/Timers.h"

class BuyCardsTitle;
class GameScreen;
class MiniGamesSwitch;
class MiniGamesView;
class PlayButton;
class StakeButton;

/// LobbyUI sets its state and layout.
class BuyCardsView : public Control {
public:
    enum class State {
        /// Plays the initial deal animation.
        STATE_INIT,
        /// Shows the two piles of cards with the PLAY button.
        STATE_LOBBY,
        /// Shows the cards on sale in a row.
        STATE_BUY_CARDS,
        /// The player has bought cards and waits for the round.
        STATE_WAIT_FOR_ROUND,
        /// The chooser of mini-games replaces the cards.
        STATE_MINI_GAMES,
        /// The panel is animating out because a round starts.
        STATE_TO_GAME,
        /// The game has just been loaded, and the player has cards for the next round.
        STATE_AFTER_LOAD_TO_WAIT_FOR_ROUND,
    };
    using enum State;

    explicit BuyCardsView(GameScreen* gameScreen);
    ~BuyCardsView() override;

    State state() const { return state_; }
    /// Plays the transition to the new state.
    void setState(State state);
    /// Sets the initial state of a new panel, without a transition.
    void setStateWithoutValidation(State state);

    /// Sets the layout, which is applied at the next redraw.
    /// `cardsBackGroundY` is the top of the background, and `extraScale` shrinks the panel on short screens.
    /// `cardsLobbyExtraScale` additionally scales the piled cards.
    void invalidateResize(double width, double height, double cardsBackGroundY, double extraScale,
        double cardsLobbyExtraScale = 1);
    /// Returns the background's height in a panel of this width. `withExtraScale` applies the `extraScale` that was
    /// passed to invalidateResize().
    double getBackgroundHeight(double containerWidth, bool withExtraScale) const;
    /// The background's vertical scale, which also applies to the views on it.
    double backgroundScale() const { return layout_.backgroundScale(); }

protected:
    void draw() override;
    void stageChanged(bool shown) override;

private:
    void addBackground();

    void enterState();
    void enterInit();
    void enterBuyCards();
    void enterWaitForRound();
    void enterMiniGames();
    void enterAfterLoad();

    // Layout
    void resize();
    void showBackground(double scaleX, double alpha);
    void placeBackground();
    void placeMiniGames(bool shown);
    void alignSwitches();

    // State transitions
    void backToLobby();
    void toBuyCards();
    // When the lobby appears, after loading or a round: prepareFromGame() folds the panel, fromGame() unfolds it.
    void prepareFromGame();
    void fromGame(BuyCardButton::State cardsState);
    void toMiniGames();
    void fromMiniGames();
    void toGame();
    void foldBackground(double seconds);
    void unfoldBackground(double delay, double seconds);
    /// Widens the title for `swell` seconds, then returns it to its normal size in `settle` seconds.
    void unfoldTitle(double delay, double swell, double settle);
    void hideMiniGames(double seconds);
    void flashBehindPlayButton();
    void removeWhiteFlash();

    // When the first card has arrived in the row, a tutorial hand points a new player at it.
    void firstCardTweenComplete();
    void showFirstStartTutorHandAndMask(double delay);

    // Input
    void onPlay();
    void onCard(std::uint32_t index);
    void onMiniGamesSwitch();
    void buySelectedCard(BuyCardButton* button);
    void showPurchase(const BuyCardButton* button);
    void pointAtCountdown(); // highlights the countdown for a new player
    void onPurchaseRefused();
    void onStakeSwitch();
    void onRoomChange();
    void setStakeToButtons();

    // Title
    void startTimer();
    void handleTimer();
    void handleRoundState();
    void showBuyTexts();

    State state_ = STATE_INIT, previousState_ = STATE_INIT;
    Weak<GameScreen> gameScreen_;
    BuyCardsLayout layout_;
    bool skipResize_ = false; // the current transition positions everything itself
    std::size_t stakeIndex_ = 0;
    // Set by a purchase and cleared by the next update of the title. If the player then has to wait for the end of
    // another round and can afford a mini-game, that update opens the mini-games.
    bool checkTimerAndTransferToMinigames_ = false;
    TimerId timer_ = 0;
    ClockId pendingFlyIn_ = 0; // the delayed call of fromGame()

    Ref<View> bgContainer_ = make<View>();
    Ref<Image> background_;
    Ref<View> stakeButtonContainer_ = make<View>();
    Ref<StakeButton> stakeButton_;
    Ref<MiniGamesSwitch> miniGamesSwitch_;
    Ref<BuyCardsDeck> deck_ = make<BuyCardsDeck>();
    Ref<BuyCardsTitle> title_;
    Ref<PlayButton> playButton_;
    Ref<MiniGamesView> miniGamesView_; // created on first use
    Ref<Image> whiteFlash_; // a brief flash behind the PLAY button
};
