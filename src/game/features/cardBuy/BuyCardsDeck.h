// The four cards of the lobby, and all the ways they fly.
#pragma once
#include "game/features/cardBuy/BuyCardButton.h"
#include "game/features/cardBuy/BuyCardsLayout.h"

/// Each flight begins from wherever the last one has come.
class BuyCardsDeck : public View {
public:
    static constexpr int CARDS_COUNT = 4;

    /// The card that says one is ready for the player.
    static constexpr EventType<> FIRST_CARD_READY{"firstCardReady"};

    BuyCardsDeck();

    /// Counted from 1
    BuyCardButton* card(int number) const { return cards_[std::size_t(number - 1)]; }
    const std::array<Ref<BuyCardButton>, CARDS_COUNT>& cards() const { return cards_; }
    /// The player has bought these; none when he has not.
    BuyCardButton* selectedCard() const;

    void setLayout(const BuyCardsLayout& layout);
    void setStates(BuyCardButton::State state);
    void unselect();
    /// The first card lies on top.
    void restack();

    // At once
    void stop();
    void placePiles();
    void placeRow();
    void hide();

    /// Two cards grow out of nothing and fan out.
    void appear(double delay);
    void toLobby();
    void toRow();
    /// Out of the middle, where a round has ended.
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
