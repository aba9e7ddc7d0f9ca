// A thumb on a track, which the player moves to set a number.
#pragma once
#include "runtime/controls/Button.h"
#include "runtime/controls/ValueRange.h"

/// CHANGE tells of each new value, whoever set it.
class Slider : public Control {
public:
    /// The track gives the length, unless a width is set; the filled part lies on it up to the thumb, and may be
    /// missing.
    Slider(const ValueRange& range, Ref<View> track, Ref<View> filled, Ref<Button> thumb);

    const ValueRange& range() const { return range_; }
    double value() const { return value_; }
    void setValue(double value);

    /// Its TRIGGERED tells of a tap.
    Button* thumb() const { return thumb_; }

protected:
    void touched(const Touches& touches) override;
    void draw() override;
    View* hitInside(Point point) override;

private:
    ValueRange range_;
    double value_;
    Ref<View> track_, filled_;
    Ref<Button> thumb_;
    std::optional<int> finger_;
    double grip_ = 0; // from the middle of the thumb to the finger
};
