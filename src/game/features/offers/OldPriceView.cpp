#include "game/features/offers/OldPriceView.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/offers/offerTextStyle.h"
#include "game/models/offers/OfferItem.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/Clock.h"
#include "runtime/core/numbers.h"
#include "runtime/display/Image.h"
#include "runtime/display/Quad.h"

OldPriceView::OldPriceView(double oldPrice)
{
    const double px = pxScale();
    setTouchable(false);
    wasLabel_ = addLabel("WAS");
    priceLabel_ = addLabel("$" + numberText(oldPrice));
    const double textWidth = wasLabel_->width() + priceLabel_->width() + 7 * px;
    expectWidth_ = textWidth + 20 * px;
    wasLabel_->setX((wasLabel_->width() - textWidth) / 2);
    priceLabel_->setX((textWidth - priceLabel_->width()) / 2);

    View* slashHolder = addChild(make<View>());
    Image* slash =
        slashHolder->addChild(make<Image>(OfferItem::atlasAsset()->getTexture("offers/slash_pink")));
    slash->setWidth(expectWidth_);
    slashHolder->setPosition(-expectWidth_ / 2, -slash->height() / 2);
    slashMask_ = make<Quad>(1, slash->height());
    slashHolder->setMask(slashMask_);
}

XTextField* OldPriceView::addLabel(std::string text)
{
    XTextField* label = addChild(make<XTextField>(0, 0, offerTextStyle(84), std::move(text)));
    label->centerPivot();
    label->setScaleY(0);
    return label;
}

void OldPriceView::tweenShow(double delay)
{
    const double px = pxScale(), priceX = priceLabel_->x(), wasX = wasLabel_->x();
    priceLabel_->setX(priceX - 130 * px);
    animationClock.tween(priceLabel_, 0.3, Ease::outBack).to(SCALE_Y, 1).to(X, priceX - 35 * px).after(delay);
    animationClock.tween(priceLabel_, 0.15, Ease::out).to(X, priceX).after(delay + 0.55);
    wasLabel_->setX(wasX - 130 * px);
    animationClock.tween(wasLabel_, 0.3, Ease::outBack).to(SCALE_Y, 1).to(X, wasX).after(delay + 0.4);
    animationClock.tween(slashMask_, 0.25, Ease::out).to(WIDTH, expectWidth_).after(delay + 0.9);
}
