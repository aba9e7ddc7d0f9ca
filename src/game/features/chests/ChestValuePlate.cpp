#include "game/features/chests/ChestValuePlate.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/effects/EffectsManager.h"
#include "runtime/core/numbers.h"

namespace {

constexpr auto NUMBER_VALUE = property<&ChestValuePlate::numberValue, &ChestValuePlate::setNumberValue>;

}

ChestValuePlate::ChestValuePlate(Ref<Image> background, Ref<View> icon, const XTextFieldStyle& labelStyle,
    TweenType tweenType, std::string value)
    : background_(std::move(background))
    , icon_(std::move(icon))
    , tweenType_(tweenType)
    , value_(std::move(value))
{
    addChild(background_)->alignPivot(HAlign::left, VAlign::center);
    addChild(icon_);
    label_ = addChild(
        make<XTextField>(background_->width() - icon_->pivotX(), background_->height(), labelStyle, value_));
    label_->setPivot(0, background_->height());
    label_->setPosition(icon_->pivotX(), label_->pivotY() / 2);
    hideAtOnce();
}

void ChestValuePlate::placeLabel(int shiftX, int shiftY)
{
    label_->setPosition(shiftX * pxScale(), label_->pivotY() / 2 + shiftY * pxScale());
}

void ChestValuePlate::setValue(const std::string& value)
{
    if (std::exchange(value_, value) != value)
        label_->setText(value);
}

void ChestValuePlate::setNumberValue(double number)
{
    const std::int32_t whole = toInt32(number);
    if (std::exchange(numberValue_, whole) != whole)
        label_->setText(std::to_string(whole));
}

void ChestValuePlate::show(double delay, double valueShowDelay)
{
    if (tweenType_ == TweenType::all) {
        animationClock.tween(background_, 0.1).to(ALPHA, 1).after(delay);
        animationClock.tween(icon_, 0.35, Ease::outBack).to(SCALE, 1).after(delay + 0.02);
    }
    animationClock.tween(label_, 0.3, Ease::outBack).to(SCALE_Y, 1).after(delay + valueShowDelay);
}

void ChestValuePlate::hide(double delay, bool forceHide)
{
    // A pending show() would otherwise unfold the value again.
    animationClock.removeTweens(background_);
    animationClock.removeTweens(icon_);
    animationClock.removeTweens(label_);
    if (forceHide)
        return hideAtOnce();
    if (tweenType_ == TweenType::all) {
        animationClock.tween(background_, 0.2, Ease::inBack).to(WIDTH, 0).to(HEIGHT, 0).after(delay);
        animationClock.tween(icon_, 0.2, Ease::inBack).to(SCALE_Y, 0).after(delay + 0.02);
    }
    animationClock.tween(label_, 0.2, Ease::inBack).to(SCALE_Y, 0).after(delay + 0.02);
}

void ChestValuePlate::hideAtOnce()
{
    label_->setScaleY(0);
    if (tweenType_ == TweenType::all) {
        background_->setAlpha(0);
        icon_->setScale(0);
    }
}

void ChestValuePlate::animate(std::int32_t fromValue, std::int32_t toValue)
{
    animationClock.removeTweens(this);
    EffectsManager::removeJump(icon_);
    setNumberValue(fromValue);
    animationClock.tween(this, 1).to(NUMBER_VALUE, toValue);
    EffectsManager::jump(
        icon_, {.count = 10, .maxScale = 1.4, .timeIn = 0.07, .timeOut = 0.04, .brightness = 1.8});
    EffectsManager::jump(
        label_, {.count = 10, .maxScale = 1.15, .timeIn = 0.07, .timeOut = 0.04, .brightness = 2.8});
}
