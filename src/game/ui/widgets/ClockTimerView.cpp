#include "game/ui/widgets/ClockTimerView.h"

#include "game/assets/AtlasAsset.h"
#include "game/assets/Fonts.h"
#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "runtime/core/Clock.h"

#include <numbers>

namespace {

constexpr StringUtils::ShortTime timeFormat{"h", "min", "m", "sec", "sec", "  ", "  ", "", ""};

}

ClockTimerView::ClockTimerView(int timerLabelShiftX, double startAngle, int timerLabelShortShiftX)
    : face_(make<Image>(commonTexture("controls/clock_bg")))
    , hand_(make<Image>(commonTexture("controls/clock_arrow")))
    , label_(make<Label>("2H 49MIN",
          TextFormat{
              .font = Fonts::WALRUS_BOLD, .size = 24 * pxScale(), .color = 0x5d5d5d, .hAlign = HAlign::left},
          170 * pxScale(), 30 * pxScale()))
    , timerLabelShiftX_(timerLabelShiftX)
    , timerLabelShortShiftX_(timerLabelShortShiftX)
{
    addChild(face_)->centerPivot();
    face_->setScale(0);
    addChild(label_)->centerPivot();
    label_->setX(timerLabelShiftX * pxScale());
    label_->setScaleX(1.3);
    label_->setScaleY(0);
    addChild(hand_)->setPivot(13 * pxScale(), 12 * pxScale());
    hand_->setRotation(startAngle);
    hand_->setScale(0);
}

void ClockTimerView::setTime(int time, bool callArrowTween)
{
    if (!gameManager()->deactivated())
        label_->setText(StringUtils::formatTimeShort(time, timeFormat));
    const int shortShift = label_->text().size() > 5 ? 0 : timerLabelShortShiftX_;
    label_->setX((timerLabelShiftX_ + shortShift) * pxScale());
    if (callArrowTween)
        animationClock.tween(hand_, 1.2, Ease::outElastic)
            .to(ROTATION, hand_->rotation() + 2 * std::numbers::pi / 5)
            .after(0.1);
}

void ClockTimerView::show(double delay)
{
    for (const auto& image : {face_, hand_})
        animationClock.tween(image, 0.2, Ease::outBack).to(SCALE, timerImagesScaleMax).after(delay);
    animationClock.tween(label_, 0.2, Ease::outBack).to(SCALE_X, 1).to(SCALE_Y, 1).after(delay + 0.15);
}

void ClockTimerView::hide(double delay, Callback<> onComplete)
{
    for (const auto& image : {face_, hand_})
        animationClock.tween(image, 0.2, Ease::inBack).to(SCALE, 0).after(delay);
    animationClock.tween(label_, 0.2, Ease::inBack)
        .to(SCALE_X, 0)
        .to(SCALE_Y, 0)
        .after(delay + 0.15)
        .onComplete(std::move(onComplete));
}

void ClockTimerView::clean()
{
    for (View* part : {static_cast<View*>(face_), static_cast<View*>(label_), static_cast<View*>(hand_)})
        animationClock.removeTweens(part);
}

std::uint32_t ClockTimerView::contentWidth() const
{
    const Rect text = label_->textBounds();
    return toUint32(label_->x() - label_->pivotX() + text.right());
}
