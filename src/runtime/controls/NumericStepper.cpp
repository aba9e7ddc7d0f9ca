#include "runtime/controls/NumericStepper.h"

#include "runtime/core/Clock.h"
#include "runtime/core/numbers.h"

namespace {

constexpr double repeatDelay = 0.5, repeatInterval = 0.05;

}

NumericStepper::NumericStepper(
    const ValueRange& range, Ref<Button> decrement, Ref<View> box, Ref<Button> increment, TextFormat format)
    : ValueControl(range)
    , decrement_(std::move(decrement))
    , increment_(std::move(increment))
    , box_(std::move(box))
    , label_(make<Label>("", std::move(format), box_->width(), box_->height()))
{
    label_->setTouchable(false);
    addChild(box_);
    addChild(label_);
    addButton(decrement_, -1);
    addButton(increment_, 1);
    setSizeInternal(decrement_->width() + box_->width() + increment_->width(),
        std::max({decrement_->height(), box_->height(), increment_->height()}));
}

void NumericStepper::addButton(Button* button, int steps)
{
    addChild(button);
    button->validate();
    button->addEventListener(TOUCH, {this, [this, steps](const Touch& touch) {
        if (touch.phase == TouchPhase::began || touch.phase == TouchPhase::ended)
            stopRepeating();
        if (touch.phase != TouchPhase::began)
            return;
        repeated_ = false;
        repeatCall_ = animationClock.delayedCall(repeatDelay, {this, [this, steps] { repeat(steps); }});
    }});
    button->addEventListener(TRIGGERED, {this, [this, steps] {
        if (!std::exchange(repeated_, false))
            setValue(value() + steps * range().step);
    }});
}

void NumericStepper::repeat(int steps)
{
    const Button* button = steps < 0 ? decrement_ : increment_;
    repeated_ = true;
    if (button->state() == ButtonState::down)
        setValue(value() + steps * range().step);
    repeatCall_ = animationClock.delayedCall(repeatInterval, {this, [this, steps] { repeat(steps); }});
}

void NumericStepper::stopRepeating()
{
    animationClock.cancel(std::exchange(repeatCall_, 0));
}

void NumericStepper::draw()
{
    label_->setText(numberText(value()));
    const auto place = [this](View* view, double x) {
        view->setPosition(x, (ownHeight() - view->height()) / 2);
        return x + view->width();
    };
    const double boxX = place(decrement_, 0),
                 boxWidth = ownWidth() - decrement_->width() - increment_->width();
    box_->setWidth(boxWidth);
    place(box_, boxX);
    label_->setSize(boxWidth, box_->height());
    place(label_, boxX);
    place(increment_, boxX + boxWidth);
}

void NumericStepper::stageChanged(bool shown)
{
    Control::stageChanged(shown);
    if (!shown)
        stopRepeating();
}
