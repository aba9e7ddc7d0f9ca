// The player's cards in a round: at most four, two in a row. On phones a second row is reached by scrolling.
#pragma once
#include "game/features/round/hud/ConnectionProblemIndicator.h"
#include "runtime/controls/Control.h"

class Card;
class GameCard;
class GameUI;
class Quad;

/// As large as the stage, in its units.
class GameCardsViewNew : public Control {
public:
    static constexpr double HORISONTAL_GAP = 6, VERTICAL_GAP = 3, CARD_VERTICAL_PADDING = 18;
    /// How far a finger goes before it swipes.
    static constexpr double SWIPE_THRESHOLD_VALUE = 7;
    /// Pixels a millisecond. A faster swipe flings the cards.
    static constexpr double SWIPE_FORCE_VELOCITY = 0.3;
    static constexpr int SWIPE_VELOCITY_MEASUREMENT_INTERVAL = 50; // milliseconds

    explicit GameCardsViewNew(GameUI* gameUI = nullptr);
    ~GameCardsViewNew() override;

    /// Shows all of the player's cards; with `animate` they rise from below.
    void createCards(bool animate, double delay = 0);
    void destroyCards();
    /// Lays them out, if the stage has changed.
    void resize(bool forceResize = false);

    const std::vector<Ref<GameCard>>& cards() const { return cards_; }
    // None for one that is not shown
    GameCard* getCardById(std::uint32_t cardId) const;
    GameCard* getCardByCardModel(const Card* card) const;
    GameCard* debugGetRandomCard() const;

    /// No card takes touches any more.
    void roundOverHandle();
    void showBingo(std::uint32_t cardId);
    void showBadBingo(std::uint32_t cardId);
    void addBall(std::uint32_t ballNumber);
    /// Onto every card, each in its time. The style is one of PowerupDropTweenStyle.
    void addPowerUp(const std::string& powerup, const std::string& tweenStyle = "");
    void refreshSkinTextures();

    /// To the other row.
    void toggleScrollCards();
    /// Goes to the other row after a delay, if only there is a card left that can be played.
    void commitScrollToNonBlockedCards(double delay);
    bool isScrolling() const { return isScrolling_; }
    /// A card out of sight could still take it.
    bool hasUndaubedNumbersInScrolledCards(std::uint32_t ballNumber) const;
    bool isCardInViewArea(const GameCard* card) const;
    /// Where the cards begin.
    double topY() const { return containerRect_.y; }

    /// Above the cards
    ConnectionProblemIndicator* connectionProblemIndicator() const { return connectionProblemIndicator_; }

    /// Of the first card. The others follow by rows.
    double cardsScrollY() const;
    void setCardsScrollY(double y);

protected:
    void draw() override;
    void touched(const Touches& touches) override;

private:
    void layOutCards();
    void placeCards();
    void setScrollEnabled(bool enabled);
    void applyMask();
    void tweenAppearFromBottom(double delay);
    void enableMaskAndScroll();
    void stopMoving();

    bool bottomCardsShown() const;
    void scrollCards(bool toTopRow, double time, Ease transition);
    void cardsScrollComplete();
    void cancelScrollToNonBlockedCards();

    void startSwipe();
    void follow(const Touch& touch);
    void followFrame();
    void release(const Touch& touch);
    void startEdgeFading();
    void fadeEdges();

    Weak<GameUI> gameUI_;
    std::vector<Ref<GameCard>> cards_;
    Rect containerRect_;
    Ref<Quad> maskQuad_, touchQuad_;
    Ref<ConnectionProblemIndicator> connectionProblemIndicator_ = make<ConnectionProblemIndicator>();
    bool isMasked_ = false;
    bool isAnimating_ = false;
    bool isScrolling_ = false;
    bool scrollEnabled_ = false;
    bool storedIsLargeScreen_ = false;
    double cardScale_ = 1;
    double cardHeightAndGap_ = 0; // from row to row
    double cardCenterY_ = 0;
    double maxScrollPosition_ = 0, minScrollPosition_ = 0; // of the first card, for each row
    double cardVerticalPadding_ = 0;

    // The finger that may swipe
    std::optional<int> touchPointID_;
    double startTouchY_ = 0, startVerticalScrollPosition_ = 0, targetVerticalScrollPosition_ = 0;
    double touchY_ = 0;
    std::int64_t startTouchTime_ = 0, previousVelocityTouchTime_ = 0;
    double velocityPointTouchY_ = 0;
    std::optional<double> instantScrollVelocity_;

    ClockId following_ = 0, fading_ = 0;
    ClockId scrollToNonBlockedCardsDelayId_ = 0;
};
