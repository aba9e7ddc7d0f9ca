// The four cards of the lobby and their animations.
#pragma once
#include "game/features/cardBuy/BuyCardButton.h"
#include "game/features/cardBuy/BuyCardsLayout.h"

/// Each animation starts from the cards' current positions.
class BuyCardsDeck : public View {
public:
    static constexpr int CARDS_COUNT = 4;

    /// Dispatched when the first card has arrived and can be tapped.
    static constexpr EventType<> FIRST_CARD_READY{"firstCardReady"};

    BuyCardsDeck();

    /// `number` is 1-based.
    BuyCardButton* card(int number) const { return cards_[std::size_t(number - 1)]; }
    const std::array<Ref<BuyCardButton>, CARDS_COUNT>& cards() const { return cards_; }
    /// Returns the card that the player bought, or null.
    BuyCardButton* selectedCard() const;

    void setLayout(const BuyCardsLayout& layout);
    void setStates(BuyCardButton::State state);
    void unselect();
    /// Restores the z-order, with the first card on top.
    void restack();

    // Placement without animation
    void stop();
    void placePiles();
    void placeRow();
    void hide();

    /// Scales two cards up from zero and fans them out.
    void appear(double delay);
    void toLobby();
    void toRow();
    /// Flies the cards out of the centre after a round.
    void fromGame();
    void toMiniGames();
    void fromMiniGames();
    void toGame();

private:
    Tween<BuyCardButton>& fly(int number, double seconds, Ease curve, double delay = 0);
    void place(int number, double x, double y, double degrees);

    std::array<Ref<BuyCardButton>, CARDS_COUNT> cards_;
    BuyCardsLayout layout_;
};
