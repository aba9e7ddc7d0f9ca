#include "runtime/controls/Slider.h"

Slider::Slider(const ValueRange& range, Ref<View> track, Ref<View> filled, Ref<Button> thumb)
    : ValueControl(range), track_(std::move(track)), filled_(std::move(filled)), thumb_(std::move(thumb))
{
    addChild(track_);
    if (filled_)
        addChild(filled_);
    addChild(thumb_);
    thumb_->validate();
    setSizeInternal(track_->width(), std::max(track_->height(), thumb_->height()));
}

void Slider::draw()
{
    const double travel = ownWidth() - thumb_->width();
    const double fraction = (value() - range().minimum) / std::max(1e-9, range().maximum - range().minimum);
    track_->setWidth(ownWidth());
    track_->setY((ownHeight() - track_->height()) / 2);
    thumb_->setPosition(travel * fraction, (ownHeight() - thumb_->height()) / 2);
    if (filled_) {
        filled_->setWidth(travel * fraction + thumb_->width() / 2);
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
    const double x = touch.in(this).x, center = thumb_->x() + thumb_->width() / 2;
    if (touch.phase == TouchPhase::began && !touchId_) {
        touchId_ = touch.id;
        grabOffset_ = touch.on(thumb_) ? x - center : 0;
    }
    if (touchId_ != touch.id)
        return;
    if (touch.phase == TouchPhase::ended)
        touchId_.reset();
    else if (const double travel = ownWidth() - thumb_->width(); travel > 0)
        setValue(range().minimum
            + (x - grabOffset_ - thumb_->width() / 2) / travel * (range().maximum - range().minimum));
}
