#include "runtime/controls/Slider.h"

Slider::Slider(const ValueRange& range, Ref<View> track, Ref<View> filled, Ref<Button> thumb)
    : range_(range)
    , value_(range.minimum)
    , track_(std::move(track))
    , filled_(std::move(filled))
    , thumb_(std::move(thumb))
{
    addChild(track_);
    if (filled_)
        addChild(filled_);
    addChild(thumb_);
    thumb_->validate();
    setSizeInternal(track_->width(), std::max(track_->height(), thumb_->height()));
}

void Slider::setValue(double value)
{
    value = range_.fitted(value);
    if (value == value_)
        return;
    value_ = value;
    invalidate(DATA);
    dispatchEvent(CHANGE);
}

void Slider::draw()
{
    const double way = ownWidth() - thumb_->width();
    const double part = (value_ - range_.minimum) / std::max(1e-9, range_.maximum - range_.minimum);
    track_->setWidth(ownWidth());
    track_->setY((ownHeight() - track_->height()) / 2);
    thumb_->setPosition(way * part, (ownHeight() - thumb_->height()) / 2);
    if (filled_) {
        filled_->setWidth(way * part + thumb_->width() / 2);
        filled_->setY((ownHeight() - filled_->height()) / 2);
    }
}

View* Slider::hitInside(Point point)
{
    View* found = Control::hitInside(point);
    return found || !bounds().contains(point) ? found : this;
}

// A touch on the track moves the thumb there immediately.
void Slider::touched(const Touches& touches)
{
    const Touch& touch = touches.changed();
    const double x = touch.in(this).x, middle = thumb_->x() + thumb_->width() / 2;
    if (touch.phase == TouchPhase::began && !finger_) {
        finger_ = touch.id;
        grip_ = touch.on(thumb_) ? x - middle : 0;
    }
    if (finger_ != touch.id)
        return;
    if (touch.phase == TouchPhase::ended)
        finger_.reset();
    else if (const double way = ownWidth() - thumb_->width(); way > 0)
        setValue(
            range_.minimum + (x - grip_ - thumb_->width() / 2) / way * (range_.maximum - range_.minimum));
}
