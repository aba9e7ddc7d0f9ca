#include "runtime/controls/Press.h"

#include "runtime/core/Clock.h"

bool Press::follow(const Touch& touch, bool onIt)
{
    if (touch.phase == TouchPhase::began && !down_)
        touch_ = touch.id;
    if (touch_ != touch.id)
        return false;
    const bool completed = down_ && onIt && touch.phase == TouchPhase::ended && !touch.cancelled;
    down_ = onIt && touch.phase != TouchPhase::ended;
    if (touch.phase == TouchPhase::ended)
        touch_.reset();
    return completed;
}

void Press::cancel()
{
    touch_.reset();
    down_ = false;
}

void PressScale::moveTo(double scale)
{
    if (scale == target_)
        return;
    constexpr auto VALUE = property<&PressScale::value, &PressScale::setValue>;
    const bool pressed = scale != 1;
    target_ = scale;
    animationClock.removeTweens(this);
    animationClock.tween(this, pressed ? 0.06 : 0.2, pressed ? Ease::out : Ease::outBack).to(VALUE, scale);
}

Affine PressScale::about(const Rect& area) const
{
    const double x = area.x + area.width / 2, y = area.y + area.height / 2;
    return {value_, 0, 0, value_, x * (1 - value_), y * (1 - value_)};
}
