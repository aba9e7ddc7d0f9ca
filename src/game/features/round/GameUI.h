// The view of a round: the player's cards, a panel with the HUD around them, and an effects layer on top.
#pragma once
#include "runtime/controls/Control.h"

class BingoAnimation;
class Card;
class GameCard;
class GameCardsViewNew;
class GameScreen;
class GameUIPanel;

class GameUI : public Control {
public:
    /// Dispatched when the "ready, go" intro has finished.
    static constexpr EventType<> READY_GO_COMPLETE{"readyGoComplete"};

    explicit GameUI(GameScreen* gameScreen);
    ~GameUI() override;

    /// Null while there is no game screen (start-up, reloads).
    static GameUI* current();

    /// Enters a round, resetting whatever was shown before. `showReadyGo` plays the "ready, go" intro, unless the
    /// round's stake has an intro of its own (see ScreenCatScooter).
    void show(bool showReadyGo);
    void hide();
    /// Tells the cards and the panel that the round is over.
    void roundOverHandle();

    /// Show that the server accepted or rejected a bingo on one of the player's cards.
    void showBingo(std::uint32_t cardId);
    void showBadBingo(std::uint32_t cardId);
    /// Adds a player to the winners pane.
    void addWinner(const protocol::PlayerBingoedMessage& message);
    /// `number` is from 1 to 75.
    void addBall(std::uint32_t number);
    /// Charges the power-up meter after a daub.
    void advancePowerup();
    /// Drops the power-up onto every card. `tweenStyle` is one of PowerupDropTweenStyle.
    void addPowerupToCards(const std::string& powerup, const std::string& tweenStyle);
    /// An empty name picks a random power-up.
    void debugAddPowerUpToCards(const std::string& powerup = "");
    /// Scrolls between the top and the bottom row of cards.
    void scrollCards();
    void debugShowBingoOnRandomCard();

    /// Returns true while a BINGO animation plays over a card.
    bool hasBingoAnimations() const { return !bingoAnimations_.empty(); }
    /// Ends the BINGO animations immediately and shows the final BINGO image on their cards.
    void forceFinishBingoAnimations();

    // The tutorial step for firing a power-up: dims everything except the power-up meter. The names call the meter a
    // ball.
    void tutorialStepShowPowerupBall();
    void tutorialStepHidePowerupBall();

    GameScreen* gameScreen() const { return gameScreen_; }
    GameCardsViewNew* gameCardsView() const { return gameCardsView_; }
    GameUIPanel* gameUIPanel() const { return gameUIPanel_; }
    /// The effects layer above the cards and the panel, in stage units.
    View* topLayer() const { return topLayer_; }
    /// Returns null if the card is not shown.
    GameCard* getCardByCardModel(const Card* card) const;

protected:
    void draw() override;

private:
    /// The name under which DelayCallUtils groups this view's delayed calls, to cancel them together.
    static constexpr const char* DELAY_CALL_GAME_UI_BUNDLE = "DELAY_CALL_GAME_UI_BUNDLE";

    void cleanBingoAnimations();
    void showIntro(bool showReadyGo);
    void celebrate(GameCard* card);
    void onBingoAnimationComplete(BingoAnimation* animation, GameCard* card);
    /// Shows the tutorial's hand at the power-up meter.
    void pointAtPowerupBar();
    void later(double delay, const Callback<>& call);

    Weak<GameScreen> gameScreen_;
    Ref<GameUIPanel> gameUIPanel_;
    Ref<GameCardsViewNew> gameCardsView_;
    Ref<View> topLayer_;
    std::vector<Ref<BingoAnimation>> bingoAnimations_; // oldest first
};
