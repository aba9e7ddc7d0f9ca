// A speech bubble whose tail points at an anchor view.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/Control.h"
#include "runtime/controls/Layout.h"
#include "runtime/display/Image.h"

class Tooltip : public Control {
public:
    /// The side of the anchor on which the bubble appears.
    enum class Align { top, bottom, left, right };

    /// The text may contain colour markup and line breaks. `anchorShift` offsets the tail's target, in stage units.
    Tooltip(View* anchor, std::string text, Align align = Align::top, Point anchorShift = {});

    View* anchor() const { return anchor_; }
    Align align() const { return align_; }
    Point anchorShift() const { return anchorShift_; }

    /// Moves the tail to the right by `shift` (to the left if it is negative), but not beyond the bubble's ends.
    /// `shift` is in the tooltip's own coordinates.
    void moveTailX(double shift);

protected:
    void draw() override;

private:
    Weak<View> anchor_;
    Align align_;
    Point anchorShift_;
    Ref<View> body_ = make<View>(); // drawn at half scale, for finer corners
    Ref<Image> background_, tail_;
    Ref<XTextField> textField_;
    Size bodySize_;
};
