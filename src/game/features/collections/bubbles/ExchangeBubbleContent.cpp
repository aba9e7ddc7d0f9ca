#include "game/features/collections/bubbles/ExchangeBubbleContent.h"

#include "game/core/LayoutHelper.h"
#include "game/features/collections/PageRewardPrizeDisplay.h"
#include "game/features/rewards/CardsIconView.h"
#include "game/ui/addViews.h"
#include "game/ui/widgets/XButton.h"

void ExchangeBubbleContent::setCard(Ref<ICardData> card)
{
    BubbleContentBase::setCard(std::move(card));
    setExchangeValue(exchangeValue_);
}

void ExchangeBubbleContent::setExchangeValue(int value)
{
    exchangeValue_ = std::max(1, std::min(value, limitQuantity()));
    invalidate(DATA);
}

void ExchangeBubbleContent::initialize()
{
    BubbleContentBase::initialize();
    cardsIcon_ = addChild(make<CardsIconView>(CardsIconView::TWO_FLAMED_CARDS, CardsIconView::COLOR_BLUE, 0));
    place(cardsIcon_, 20, 120);
    addPanel(this, "dialogs/inventory/green_arrow", {122, 161, 155, 76}, {28, 0, 14, 0});
    dustDisplay_ = addChild(make<PageRewardPrizeDisplay>(PageRewardPrizeDisplay::Kind::dust));
    place(dustDisplay_, 310, 201);
    dustDisplay_->show(0, 0);

    XButton* burnButton = addChild(make<XButton>(XButtonStyle::GreenButtonContoured, "BURN"));
    burnButton->centerPivot();
    place(burnButton, PAGE_WIDTH / 2, PAGE_HEIGHT - 55);
    burnButton->addEventListener(TRIGGERED, {this, &ExchangeBubbleContent::onBurn});
    minusButton_ = addCounterButton(burnButton, -1);
    plusButton_ = addCounterButton(burnButton, 1);
}

XButton* ExchangeBubbleContent::addCounterButton(const XButton* burnButton, int step)
{
    XButton* button = addChild(make<XButton>(XButtonStyle::GreenCounter, step < 0 ? "-" : "+"));
    button->centerPivot();
    button->setPosition(burnButton->x() + step * (burnButton->width() / 2 + 67 * pxScale()), burnButton->y());
    button->addEventListener(TRIGGERED, {this, [this, step] { setExchangeValue(exchangeValue_ + step); }});
    return button;
}

void ExchangeBubbleContent::draw()
{
    BubbleContentBase::draw();
    if (!isInvalid(DATA))
        return;
    const bool isCustomizer = card() && !card()->isCollectionCard();
    dustDisplay_->setValue(card() ? card()->dustFor(exchangeValue_) : 0);
    cardsIcon_->setCount(card() ? exchangeValue_ : 0);
    cardsIcon_->setCardColorType(isCustomizer ? CardsIconView::COLOR_ORANGE : CardsIconView::COLOR_BLUE);
    minusButton_->setEnabled(exchangeValue_ >= 2);
    plusButton_->setEnabled(exchangeValue_ < limitQuantity());
    setHeaderButton(isCustomizer ? "buttons/circle_gray_close" : "");
}

void ExchangeBubbleContent::onBurn()
{
    if (!card())
        return;
    if (card()->isCollectionCard() && card()->quantity() <= 1)
        showRefusal("CAN'T BURN THE LAST CARD!", 690);
    else if (!card()->isCollectionCard() && exchangeValue_ >= card()->quantity())
        dispatchEvent(EVENT_SHOW_WARNING_CONTENT);
    else
        burn(exchangeValue_);
}
