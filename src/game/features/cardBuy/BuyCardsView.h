// The panel in the middle of the lobby. First it is a pile of cards with PLAY on it; then it sells cards for the next
// round at the stake of the player's choice, and tells him how long he has to wait.
#pragma once
#include "game/features/cardBuy/BuyCardsDeck.h"
#include "runtime/core/Timers.h"

class BuyCardsTitle;
class GameScreen;
class MiniGamesSwitch;
class MiniGamesView;
class PlayButton;
class StakeButton;

/// The lobby tells it its state and its place.
class BuyCardsView : public Control {
public:
    enum class State {
        /// The pile is dealt first.
        STATE_INIT,
        STATE_LOBBY,
        STATE_BUY_CARDS,
        STATE_WAIT_FOR_ROUND,
        STATE_MINI_GAMES,
        STATE_TO_GAME,
        /// The game has just been loaded, and the player has cards for the next round.
        STATE_AFTER_LOAD_TO_WAIT_FOR_ROUND,
    };
    using enum State;

    explicit BuyCardsView(GameScreen* gameScreen);
    ~BuyCardsView() override;

    State state() const { return state_; }
    void setState(State state);
    /// For a new panel that begins in this state, without a way there.
    void setStateWithoutValidation(State state);

    /// Where the background begins, and how much smaller everything is on a screen that is not high enough. The cards
    /// on the pile have a scale of their own besides.
    void invalidateResize(double width, double height, double cardsBackGroundY, double extraScale,
        double cardsLobbyExtraScale = 1);
    double getBackgroundHeight(double containerWidth, bool withExtraScale) const;
    /// Of the background's height; what lies on it is as large.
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

    // At rest
    void resize();
    void showBackground(double scaleX, double alpha);
    void placeBackground();
    void placeMiniGames(double aside);
    void alignSwitches();

    // From one state to another
    void backToLobby();
    void toBuyCards();
    void prepareFromGame();
    void fromGame(BuyCardButton::State cardsState);
    void toMiniGames();
    void fromMiniGames();
    void toGame();
    void foldBackground(double seconds);
    void unfoldBackground(double delay, double seconds);
    void unfoldTitle(double delay, double swell, double settle);
    void hideMiniGames(double seconds);
    void flashBehindPlayButton();
    void removeWhiteFlash();

    void firstCardTweenComplete();
    void showFirstStartTutorHandAndMask(double delay);

    // What the player does
    void onPlay();
    void onCard(std::uint32_t index);
    void onMiniGamesSwitch();
    void buySelectedCard(BuyCardButton* button);
    void showPurchase(const BuyCardButton* button);
    void pointAtCountdown();
    void onPurchaseRefused();
    void onStakeSwitch();
    void onRoomChange();
    void setStakeToButtons();

    // What the title says
    void startTimer();
    void handleTimer();
    void handleRoundState();
    void showBuyTexts();

    State state_ = STATE_INIT, previousState_ = STATE_INIT;
    Weak<GameScreen> gameScreen_;
    BuyCardsLayout layout_;
    bool skipResize_ = false; // the state that was entered brings everything to its place
    std::size_t stakeIndex_ = 0;
    bool checkTimerAndTransferToMinigames_ = false; // cards have just been bought
    TimerId timer_ = 0;
    ClockId entrance_ = 0;

    Ref<View> bgContainer_ = make<View>();
    Ref<Image> background_;
    Ref<View> stakeButtonContainer_ = make<View>();
    Ref<StakeButton> stakeButton_;
    Ref<MiniGamesSwitch> miniGamesSwitch_;
    Ref<BuyCardsDeck> deck_ = make<BuyCardsDeck>();
    Ref<BuyCardsTitle> title_;
    Ref<PlayButton> playButton_;
    Ref<MiniGamesView> miniGamesView_; // once it was seen
    Ref<Image> whiteFlash_; // behind everything, for a moment
};
