#include "runtime/controls/NumericStepper.h"

#include "runtime/core/Clock.h"
#include "runtime/core/numbers.h"

namespace {

constexpr double secondsToHold = 0.5, secondsToRepeat = 0.05;

}

NumericStepper::NumericStepper(
    const ValueRange& range, Ref<Button> less, Ref<View> box, Ref<Button> more, TextFormat format)
    : range_(range)
    , value_(range.minimum)
    , less_(std::move(less))
    , more_(std::move(more))
    , box_(std::move(box))
    , label_(make<Label>("", std::move(format), box_->width(), box_->height()))
{
    label_->setTouchable(false);
    addChild(box_);
    addChild(label_);
    addButton(less_, -1);
    addButton(more_, 1);
    setSizeInternal(less_->width() + box_->width() + more_->width(),
        std::max({less_->height(), box_->height(), more_->height()}));
}

void NumericStepper::addButton(Button* button, int steps)
{
    addChild(button);
    button->validate();
    button->addEventListener(TOUCH, {this, [this, steps](const Touch& touch) {
        if (touch.phase == TouchPhase::began || touch.phase == TouchPhase::ended)
            letGo();
        if (touch.phase != TouchPhase::began)
            return;
        repeated_ = false;
        holding_ = animationClock.delayedCall(secondsToHold, {this, [this, steps] { hold(steps); }});
    }});
    button->addEventListener(TRIGGERED, {this, [this, steps] {
        if (!std::exchange(repeated_, false))
            setValue(value_ + steps * range_.step);
    }});
}

void NumericStepper::hold(int steps)
{
    const Button* button = steps < 0 ? less_ : more_;
    repeated_ = true;
    if (button->state() == ButtonState::down)
        setValue(value_ + steps * range_.step);
    holding_ = animationClock.delayedCall(secondsToRepeat, {this, [this, steps] { hold(steps); }});
}

void NumericStepper::letGo()
{
    animationClock.cancel(std::exchange(holding_, 0));
}

void NumericStepper::setValue(double value)
{
    value = range_.fitted(value);
    if (value == value_)
        return;
    value_ = value;
    invalidate(DATA);
    dispatchEvent(CHANGE);
}

void NumericStepper::draw()
{
    label_->setText(numberText(value_));
    const auto put = [this](View* view, double x) {
        view->setPosition(x, (ownHeight() - view->height()) / 2);
        return x + view->width();
    };
    const double afterLess = put(less_, 0), boxWidth = ownWidth() - less_->width() - more_->width();
    box_->setWidth(boxWidth);
    put(box_, afterLess);
    label_->setSize(boxWidth, box_->height());
    put(label_, afterLess);
    put(more_, afterLess + boxWidth);
}

void NumericStepper::stageChanged(bool shown)
{
    Control::stageChanged(shown);
    if (!shown)
        letGo();
}
