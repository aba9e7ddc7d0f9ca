#include "game/ui/effects/JumpWithHintHelper.h"

#include "runtime/core/Clock.h"
#include "runtime/display/Stage.h"

JumpWithHintHelper::JumpWithHintHelper(View* owner, bool doJump, bool doClick)
    : doJump(doJump), doClick(doClick), owner_(owner)
{
    owner->addEventListener(View::TOUCH, {this, &JumpWithHintHelper::onTouch});
    owner->addEventListener(View::REMOVED_FROM_STAGE, {this, &JumpWithHintHelper::onRemoved});
}

void JumpWithHintHelper::dispose()
{
    if (!owner_)
        return;
    owner_->removeEventListener(View::TOUCH, {this, &JumpWithHintHelper::onTouch});
    owner_->removeEventListener(View::REMOVED_FROM_STAGE, {this, &JumpWithHintHelper::onRemoved});
    owner_ = nullptr;
}

void JumpWithHintHelper::setUncenteredJump(double ownerX, double ownerY, int pivotX, int pivotY)
{
    uncentered_ = RestingState{{ownerX, ownerY}, {double(pivotX), double(pivotY)}};
}

void JumpWithHintHelper::setStateCallbacks(
    Callback<> onMouseDown, Callback<> onMouseUp, Callback<> onTriggered)
{
    onMouseDown_ = std::move(onMouseDown);
    onMouseUp_ = std::move(onMouseUp);
    onTriggered_ = std::move(onTriggered);
}

void JumpWithHintHelper::onTouch(const Touches& touches)
{
    if (!enabled_)
        return;
    const Touch* touch = touches.on(owner_);
    if (!touch) {
        rolledOver_ = false;
        return rollOut();
    }
    switch (touch->phase) {
    case TouchPhase::hover:
        if (!rolledOver_ && !std::exchange(ended_, false))
            rollOver();
        return;
    case TouchPhase::began:
        ended_ = false;
        if (!std::exchange(pressed_, true))
            squash();
        return;
    case TouchPhase::moved:
        ended_ = false;
        if (outOfBounds()) {
            pressed_ = rolledOver_ = false;
            rollOut();
        }
        return;
    case TouchPhase::ended:
        if (pressed_ && !touch->cancelled)
            onTriggered_();
        ended_ = true;
        pressed_ = rolledOver_ = false;
        endHint();
        if (outOfBounds())
            rollOut();
        else if (mouseUpIfOutOfBounds)
            release();
        return;
    case TouchPhase::stationary:
        return;
    }
}

void JumpWithHintHelper::onRemoved()
{
    rollOut();
    rolledOver_ = false;
}

void JumpWithHintHelper::rollOver()
{
    rolledOver_ = rolledOverOnce_ = true;
    showJump();
    if (showDelay > 0)
        hintTimer_ = timers.once(showDelay, {this, &JumpWithHintHelper::startHint});
    else
        startHint();
}

void JumpWithHintHelper::rollOut()
{
    release();
    endHint();
}

void JumpWithHintHelper::showJump()
{
    if (doJump && owner_)
        moveTo(maxScaleX, maxScaleY, 0.1, Ease::out).onComplete({this, &JumpWithHintHelper::springBack});
}

void JumpWithHintHelper::squash()
{
    if (!doClick)
        return;
    moveTo(minScaleX, minScaleY, 0.1, Ease::out);
    onMouseDown_();
}

void JumpWithHintHelper::release()
{
    if (!doClick)
        return;
    springBack();
    onMouseUp_();
}

void JumpWithHintHelper::springBack()
{
    if (owner_)
        moveTo(1, 1, 0.7, Ease::outElastic);
}

Tween<View>& JumpWithHintHelper::moveTo(double factorX, double factorY, double seconds, Ease curve)
{
    animationClock.cancel(tween_);
    auto& tween = animationClock.tween(owner_.get(), seconds, curve);
    tween.to(SCALE_X, scale * factorX).to(SCALE_Y, scale * factorY);
    if (uncentered_) {
        const auto& [position, pivot] = *uncentered_;
        tween.to(X, position.x + pivot.x * scale * (1 - factorX))
            .to(Y, position.y + pivot.y * scale * (1 - factorY));
    }
    tween_ = tween.id();
    return tween;
}

void JumpWithHintHelper::setHintData(Ref<Object> data)
{
    if (rolledOverOnce_ && data != hintData_)
        dispatchHint(HintEvent::Type::change, data);
    hintData_ = std::move(data);
}

void JumpWithHintHelper::startHint()
{
    if (hintData_)
        dispatchHint(HintEvent::Type::start, hintData_);
}

void JumpWithHintHelper::endHint()
{
    timers.stop(hintTimer_);
    if (hintData_)
        dispatchHint(HintEvent::Type::end, hintData_);
}

void JumpWithHintHelper::dispatchHint(HintEvent::Type type, Ref<Object> data)
{
    if (owner_)
        owner_->dispatchEvent(HINT_EVENT, HintEvent{type, hintClass, std::move(data)}, true);
}

bool JumpWithHintHelper::outOfBounds() const
{
    const Stage* stage = owner_ ? owner_->stage() : nullptr;
    const auto pointer = stage ? owner_->globalToLocal(stage->pointer()) : std::nullopt;
    return !pointer || !owner_->bounds().contains(*pointer);
}

void JumpWithHintHelper::setEnabled(bool value, bool setOwnerToBase)
{
    if (value == std::exchange(enabled_, value) || value)
        return;
    animationClock.cancel(tween_);
    pressed_ = rolledOver_ = false;
    if (!setOwnerToBase || !owner_)
        return;
    owner_->setScale(scale);
    if (uncentered_)
        owner_->setPosition(uncentered_->position.x, uncentered_->position.y);
}
