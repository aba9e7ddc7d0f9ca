// What the player sees while a round is played: his cards, around them the balls, the power-ups and the winners, and
// above them all that flies and celebrates.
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
    /// "Ready, go" has been called, and the round has begun.
    static constexpr EventType<> READY_GO_COMPLETE{"readyGoComplete"};

    explicit GameUI(GameScreen* gameScreen);
    ~GameUI() override;

    /// Enters a round, whatever was shown before.
    void show(bool showReadyGo);
    void hide();
    void roundOverHandle();

    /// One of his cards has won, or the server has refused it.
    void showBingo(std::uint32_t cardId);
    void showBadBingo(std::uint32_t cardId);
    /// Somebody has won.
    void addWinner(const protocol::PlayerBingoedMessage& message);
    /// From 1 to 75.
    void addBall(std::uint32_t number);
    /// He has daubed a number, which charges the power-up meter.
    void advancePowerup();
    /// The style is one of PowerupDropTweenStyle.
    void addPowerupToCards(const std::string& powerup, const std::string& tweenStyle);
    /// Any power-up, unless it is named.
    void debugAddPowerUpToCards(const std::string& powerup = "");
    void scrollCards();
    void debugShowBingoOnRandomCard();

    /// The word BINGO flies over a card that has won.
    bool hasBingoAnimations() const { return !bingoAnimations_.empty(); }
    /// Ends them at once. The cards get their stamps.
    void forceFinishBingoAnimations();

    // The player, who is new to the game, is shown how to fire a power-up: all but the meter goes dark.
    void tutorialStepShowPowerupBall();
    void tutorialStepHidePowerupBall();

    GameScreen* gameScreen() const { return gameScreen_; }
    GameCardsViewNew* gameCardsView() const { return gameCardsView_; }
    GameUIPanel* gameUIPanel() const { return gameUIPanel_; }
    /// Above the cards and the panel, in the units of the stage. What flies goes through it.
    View* topLayer() const { return topLayer_; }
    /// None when the card is not shown.
    GameCard* getCardByCardModel(const Card* card) const;

protected:
    void draw() override;

private:
    static constexpr const char* DELAY_CALL_GAME_UI_BUNDLE = "DELAY_CALL_GAME_UI_BUNDLE";

    void cleanBingoAnimations();
    void showIntro(bool showReadyGo);
    void celebrate(GameCard* card);
    void onBingoAnimationComplete(BingoAnimation* animation, GameCard* card);
    void later(double delay, const Callback<>& call);

    Weak<GameScreen> gameScreen_;
    Ref<GameUIPanel> gameUIPanel_;
    Ref<GameCardsViewNew> gameCardsView_;
    Ref<View> topLayer_;
    std::vector<Ref<BingoAnimation>> bingoAnimations_; // the oldest first
};
