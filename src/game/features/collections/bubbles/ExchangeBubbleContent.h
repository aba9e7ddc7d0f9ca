// The page of the card overlay's speech bubble on which the player chooses how many copies of a card to burn,
// that is, to exchange for dust.
#pragma once
#include "game/features/collections/bubbles/BubbleContentBase.h"

class CardsIconView;
class PageRewardPrizeDisplay;
class XButton;

class ExchangeBubbleContent : public BubbleContentBase {
public:
    /// Also reduces the chosen number of copies if the card has fewer that can be burnt.
    void setCard(Ref<ICardData> card) override;
    /// The chosen number of copies.
    int exchangeValue() const { return exchangeValue_; }

protected:
    void initialize() override;
    void draw() override;
    void handler_triggeredHeaderButton() override { dispatchEvent(EVENT_BACK); }

private:
    /// Returns the highest number that can be chosen.
    int limitQuantity() const { return card() ? card()->burnableQuantity() : 0; }
    void setExchangeValue(int value);
    XButton* addCounterButton(const XButton* burnButton, int step);
    void onBurn();

    int exchangeValue_ = 1;
    Ref<CardsIconView> cardsIcon_;
    Ref<PageRewardPrizeDisplay> dustDisplay_;
    Ref<XButton> minusButton_, plusButton_;
};
