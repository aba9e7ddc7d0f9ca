// A horizontal slider.
#pragma once
#include "runtime/controls/Button.h"
#include "runtime/controls/ValueControl.h"

class Slider : public ValueControl {
public:
    /// The track determines the length unless a width is set. The optional `filled` view covers the track
    /// from its left end to the thumb.
    Slider(const ValueRange& range, Ref<View> track, Ref<View> filled, Ref<Button> thumb);

    /// The thumb dispatches TRIGGERED when tapped.
    Button* thumb() const { return thumb_; }

protected:
    void touched(const Touches& touches) override;
    void draw() override;
    View* hitInside(Point point) override;

private:
    Ref<View> track_, filled_;
    Ref<Button> thumb_;
    std::optional<int> touchId_;
    double grabOffset_ = 0; // offset of the touch from the thumb's centre
};
