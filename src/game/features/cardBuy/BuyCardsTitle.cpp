#include "game/features/cardBuy/BuyCardsTitle.h"

#include "game/core/LayoutHelper.h"

BuyCardsTitle::BuyCardsTitle()
    : titleLabel_(addChild(make<XTextField>(
          840 * pxScale(), 50 * pxScale(), XTextFieldStyle::BuyCardsTitle, "CHOOSE THE NUMBER OF CARDS")))
{
    setTouchable(false);
    titleLabel_->setPivotY(25 * pxScale());
}

void BuyCardsTitle::setLayout(double width, double labelScale)
{
    width_ = width;
    setPivotX(width / 2);
    titleLabel_->setScale(labelScale);
    align();
}

void BuyCardsTitle::setText(const std::string& title, const std::string& timer)
{
    titleLabel_->setText(title);
    if (timer.empty()) {
        if (timerLabel_)
            timerLabel_->destroy();
        timerLabel_ = nullptr;
        return align();
    }
    if (!timerLabel_) {
        timerLabel_ =
            addChild(make<XTextField>(400 * pxScale(), 50 * pxScale(), XTextFieldStyle::BuyCardsTimer));
        timerLabel_->setPivotY(25 * pxScale());
    }
    timerLabel_->setText(timer);
    align();
}

// Ignores small changes in the countdown's width, so that the text doesn't jitter.
void BuyCardsTitle::align()
{
    const double scale = titleLabel_->scale();
    if (!timerLabel_)
        return titleLabel_->setX((width_ - titleLabel_->width()) / 2);
    const Rect title = titleLabel_->textBounds();
    const double usualTimer = 240 * pxScale(), leastStep = 20;
    titleLabel_->setX((width_ - (title.width + usualTimer) * scale) / 2 - title.x * scale);
    timerLabel_->setScale(scale);
    const double x = titleLabel_->x() + (title.right() - timerLabel_->textBounds().x + 3 * pxScale()) * scale;
    if (std::abs(x - timerLabel_->x()) > leastStep)
        timerLabel_->setX(x);
}
