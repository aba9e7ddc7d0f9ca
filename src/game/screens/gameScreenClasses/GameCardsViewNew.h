// The player's cards in a round.
#pragma once
#include "game/screens/gameScreenClasses/ConnectionProblemIndicator.h"
#include "runtime/controls/Control.h"

class Card;
class GameCard;
class GameUI;

class GameCardsViewNew : public Control {
public:
    explicit GameCardsViewNew(GameUI* = nullptr) { }

    void createCards(bool /*animate*/, double /*delay*/ = 0) { }
    void destroyCards() { }
    void resize(bool /*forceResize*/ = false) { }

    // None for one that is not shown
    GameCard* getCardById(std::uint32_t /*cardId*/) const { return nullptr; }
    GameCard* getCardByCardModel(const Card* /*card*/) const { return nullptr; }

    void roundOverHandle() { }
    void showBingo(std::uint32_t /*cardId*/) { }
    void showBadBingo(std::uint32_t /*cardId*/) { }
    void addBall(std::uint32_t /*ballNumber*/) { }
    void addPowerUp(const std::string& /*powerup*/, const std::string& /*tweenStyle*/ = "") { }
    void toggleScrollCards() { }
    void commitScrollToNonBlockedCards(double /*delay*/) { }
    bool hasUndaubedNumbersInScrolledCards(std::uint32_t /*ballNumber*/) const { return false; }
    double topY() const { return 0; }

    ConnectionProblemIndicator* connectionProblemIndicator() const { return connectionProblemIndicator_; }

private:
    Ref<ConnectionProblemIndicator> connectionProblemIndicator_ =
        addChild(make<ConnectionProblemIndicator>());
};
