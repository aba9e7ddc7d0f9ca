#include "game/features/chests/ChestSlotTimer.h"

#include "game/features/chests/ChestSlotView.h"
#include "game/features/chests/chestUnlock.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/designPixels.h"
#include "game/ui/widgets/ClockTimerView.h"
#include "runtime/core/Clock.h"

#include <numbers>

namespace {

constexpr double CASH_ICON_SCALE = 0.7;

}

ChestSlotTimer::ChestSlotTimer(ChestData* chest, Callback<> onTimeUp)
    : chest_(chest), onTimeUp_(std::move(onTimeUp))
{
    setTouchable(false);
    createClock();
    createPrice();
}

ChestSlotTimer::~ChestSlotTimer() = default;

void ChestSlotTimer::createClock()
{
    timerBg_ = addChild(UIConstructor::icon("controls/chest/chest_timer_bg"));
    timerBg_->centerPivot();
    timerBg_->setPosition(px(ChestSlotView::WIDTH) / 2, px(1));
    timerBg_->setScaleX(0);
    clockTimerView_ = addChild(make<ClockTimerView>(115, std::numbers::pi / 4));
    clockTimerView_->setPosition(
        timerBg_->x() - timerBg_->pivotX() + px(16), timerBg_->y() - timerBg_->pivotY() + px(23));
}

void ChestSlotTimer::createPrice()
{
    const double width = px(ChestSlotView::WIDTH);
    cashTitleLabel_ = addChild(make<XTextField>(width, px(50), XTextFieldStyle::ChestCashTitle, "OPEN NOW"));
    cashIcon_ = addChild(UIConstructor::icon("bars/cash", CASH_ICON_SCALE));
    cashValueLabel_ =
        addChild(make<XTextField>(width, px(50), XTextFieldStyle::BuyCardCash, chestRushPriceText(*chest_)));
    for (View* part : std::initializer_list<View*>{cashTitleLabel_, cashIcon_, cashValueLabel_}) {
        part->centerPivot();
        part->setPosition(width / 2, px(part == cashTitleLabel_ ? 144 : 186));
        part->setScaleY(0);
    }
    alignPrice();
}

void ChestSlotTimer::show(double backgroundDelay, double clockDelay, double priceDelay)
{
    animationClock.tween(timerBg_, 0.25, Ease::outBack).to(SCALE_X, 1).after(backgroundDelay);
    clockTimerView_->show(clockDelay);
    animationClock.tween(cashTitleLabel_, 0.3, Ease::outBack).to(SCALE_Y, 1).after(priceDelay);
    animationClock.tween(cashIcon_, 0.3, Ease::outBack).to(SCALE_Y, CASH_ICON_SCALE).after(priceDelay + 0.1);
    animationClock.tween(cashValueLabel_, 0.3, Ease::outBack).to(SCALE_Y, 1).after(priceDelay + 0.2);
    timer_ = timers.start(100, {this, &ChestSlotTimer::refresh});
    refresh();
}

void ChestSlotTimer::fold()
{
    removeTweens();
    clockTimerView_->hide(0.1);
    animationClock.tween(timerBg_, 0.25, Ease::inBack).to(SCALE_X, 0).after(0.25);
    animationClock.tween(cashTitleLabel_, 0.3, Ease::in).to(SCALE_Y, 0).after(0.2);
    animationClock.tween(cashIcon_, 0.3, Ease::in).to(SCALE_Y, 0).after(0.1);
    animationClock.tween(cashValueLabel_, 0.3, Ease::in).to(SCALE_Y, 0);
}

void ChestSlotTimer::dismiss()
{
    timers.stop(timer_);
    removeTweens();
    for (View* part : std::initializer_list<View*>{cashTitleLabel_, cashIcon_, cashValueLabel_})
        part->removeFromParent();
    clockTimerView_->hide(0);
    animationClock.tween(timerBg_, 0.25, Ease::inBack)
        .to(SCALE_X, 0)
        .after(0.1)
        .onComplete({this, &View::destroy});
}

void ChestSlotTimer::removeTweens()
{
    clockTimerView_->clean();
    for (const View* part :
        std::initializer_list<const View*>{timerBg_, cashTitleLabel_, cashIcon_, cashValueLabel_})
        animationClock.removeTweens(part);
}

void ChestSlotTimer::refresh()
{
    const std::int32_t remainTime = chest_->remainTime();
    if (gameManager()->deactivated() || std::exchange(lastTimeoutValue_, remainTime) == remainTime)
        return;
    clockTimerView_->setTime(std::clamp(chest_->openTimeout() - 1, 0, remainTime));
    if (remainTime > 0) {
        cashValueLabel_->setText(chestRushPriceText(*chest_));
        alignPrice();
    } else {
        timers.stop(timer_);
        onTimeUp_();
    }
}

// Small changes of the text's width are ignored, so that the row does not jitter as the digits change.
void ChestSlotTimer::alignPrice()
{
    const Rect text = cashValueLabel_->textBounds();
    const double textWidth = std::trunc(text.width), gap = px(-4);
    if (lastCashValueWidth_ && std::abs(textWidth - *lastCashValueWidth_) <= px(8))
        return;
    lastCashValueWidth_ = textWidth;
    cashIcon_->setX(
        (px(ChestSlotView::WIDTH) - cashIcon_->width() - textWidth - gap + cashIcon_->pivotX()) / 2);
    cashValueLabel_->setX(cashIcon_->x() + cashIcon_->pivotX() + gap + cashValueLabel_->pivotX() - text.x);
}
