#include "game/features/rewards/CardsIconView.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/designPixels.h"
#include "runtime/core/angle.h"

namespace {

Texture cardTexture(CardsIconView::ColorType colorType)
{
    return commonTexture(colorType == CardsIconView::COLOR_BLUE ? "icons/card_blue" : "icons/card_orange");
}

}

CardsIconView::CardsIconView(Type type, ColorType cardColorType, int count)
    : cardColorType_(cardColorType), count_(count)
{
    addCards(type);
    if (count >= 0)
        showCount();
    if (type == TWO_MINI_CARDS_QUERY_MARK || type == TWO_MINI_CARDS_QUERY_MARK_2)
        addQueryMark(type);
}

void CardsIconView::addCards(Type type)
{
    if (type >= TWO_CARDS) {
        lowerCard_ = addChild(make<Image>(cardTexture(cardColorType_)));
        lowerCard_->centerPivot();
        place(lowerCard_, 40, 82);
        lowerCard_->setRotation(radians(-10.5));
    }
    const bool flamed = type == ONE_FLAMED_CARD || type == TWO_FLAMED_CARDS;
    if (flamed)
        place(addChild(make<Image>(commonTexture("dialogs/inventory/flare_back"))), 9, 0);
    upperCard_ = addChild(make<Image>(cardTexture(cardColorType_)));
    place(upperCard_, 20, 37);
    if (flamed)
        place(addChild(make<Image>(commonTexture("dialogs/inventory/flare_front"))), 29, 18);
}

void CardsIconView::addQueryMark(Type type)
{
    const bool tilted = type == TWO_MINI_CARDS_QUERY_MARK;
    lowerCard_->setScale(0.8);
    upperCard_->setScale(0.8);
    place(lowerCard_, 0, 0);
    lowerCard_->setRotation(radians(tilted ? -2 : -12));
    place(upperCard_, tilted ? -8 : -16, tilted ? -40 : -36);
    upperCard_->setRotation(tilted ? radians(11) : 0);

    countLabel_ = addChild(make<XTextField>(
        60 * pxScale(), 60 * pxScale(), XTextFieldStyle::getWalrus(50).addStroke(0.7, BLACK), "?"));
    countLabel_->centerPivot();
    place(countLabel_, 11, 0);
    countLabel_->setRotation(tilted ? radians(11) : 0);
}

void CardsIconView::setCount(int count)
{
    if (count == count_)
        return;
    count_ = count;
    if (count >= 0)
        showCount();
    else if (countLabel_)
        std::exchange(countLabel_, nullptr)->destroy();
}

void CardsIconView::showCount()
{
    const XTextFieldStyle& style =
        count_ < 10 ? XTextFieldStyle::CardsIconViewBig : XTextFieldStyle::CardsIconViewSmall;
    if (!countLabel_) {
        countLabel_ = addChild(make<XTextField>(80 * pxScale(), 80 * pxScale(), style));
        countLabel_->centerPivot();
        place(countLabel_, 52, 79);
    }
    countLabel_->setTextStyle(style);
    countLabel_->setNumValue(count_);
}

void CardsIconView::setCardColorType(ColorType cardColorType)
{
    cardColorType_ = cardColorType;
    for (const auto& card : {lowerCard_, upperCard_})
        if (card)
            card->setTexture(cardTexture(cardColorType));
}
