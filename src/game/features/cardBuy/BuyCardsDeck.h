// The lobby's four buttons for buying cards, which look like cards themselves, and their animations.
#pragma once
#include "game/features/cardBuy/BuyCardButton.h"
#include "game/features/cardBuy/BuyCardsLayout.h"
#include "game/models/CardGrid.h"

/// The cards form two piles until the player opens the card purchase, where they form a row.
class BuyCardsDeck : public View {
public:
    static constexpr int CARDS_COUNT = CardGrid::MAX_CARDS;

    /// Dispatched when the first card has arrived in the row and can be tapped.
    static constexpr EventType<> FIRST_CARD_READY{"firstCardReady"};

    BuyCardsDeck();

    /// `number` is from 1 to 4: the number of cards that the button buys.
    BuyCardButton* card(int number) const { return cards_[std::size_t(number - 1)]; }
    const std::array<Ref<BuyCardButton>, CARDS_COUNT>& cards() const { return cards_; }
    /// Returns the button for the number of cards that the player has bought, or null.
    BuyCardButton* selectedCard() const;

    /// Sets the positions for the functions below, and scales the cards. Does not move them.
    void setLayout(const BuyCardsLayout& layout);
    /// Sets the state of all four cards.
    void setStates(BuyCardButton::State state);
    /// Marks all buttons as not bought, so that selectedCard() is null.
    void unselect();
    /// Restores the z-order, with the first card on top.
    void restack();

    // Placement without animation
    /// Stops the running animations.
    void stop();
    void placePiles();
    void placeRow();
    void hide();

    // Animations

    /// Shows the piles when the lobby opens: the top card of each pile grows from zero size.
    void appear(double delay);
    /// Moves the cards from the row to the piles.
    void toLobby();
    /// Moves the cards from the piles to the row.
    void toRow();
    /// Moves the cards from the centre of the row to their places in it, after a round.
    void fromGame();
    /// Slides the row together and fades it out, to make room for the mini-games.
    void toMiniGames();
    /// Brings the row back.
    void fromMiniGames();
    /// Gathers the cards into one pile and hides it, because a round starts.
    void toGame();

private:
    Tween<BuyCardButton>& fly(int number, double seconds, Ease curve, double delay = 0);
    void place(int number, double x, double y, double degrees);

    std::array<Ref<BuyCardButton>, CARDS_COUNT> cards_;
    BuyCardsLayout layout_;
};
