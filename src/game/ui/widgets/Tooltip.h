// A speech bubble whose tail points at what it explains.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/Control.h"
#include "runtime/controls/Layout.h"
#include "runtime/display/Image.h"

class Tooltip : public Control {
public:
    /// On which side of its anchor the bubble lies.
    enum class Align { top, bottom, left, right };

    /// The text may hold colours and line breaks. The tail points so far beside the anchor, in units of the stage.
    Tooltip(View* anchor, std::string text, Align align = Align::top, Point anchorShift = {});

    View* anchor() const { return anchor_; }
    Align align() const { return align_; }
    Point anchorShift() const { return anchorShift_; }

    /// Along the bubble, but never off it.
    void moveTailX(double shift);

protected:
    void draw() override;

private:
    Weak<View> anchor_;
    Align align_;
    Point anchorShift_;
    Ref<View> body_ = make<View>(); // at half its size, for finer corners
    Ref<Image> background_, tail_;
    Ref<XTextField> textField_;
    Size bodySize_;
};
