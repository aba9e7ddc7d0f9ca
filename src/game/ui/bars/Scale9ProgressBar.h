// A nine-slice progress bar: a fill, a glass frame above it, and an optional label.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class Quad;

/// Lengths are in stage units, except in setLabel().
class Scale9ProgressBar : public View {
public:
    /// The foreground is the glass frame. Despite its name, `bgWidth` is the width of that frame. The gaps separate the
    /// fill from the frame's ends. `fillShiftY` is the distance of the fill from the frame's top edge.
    /// By default, the fill is stretched to the length of the value. With `fillMaskMode`, the fill keeps its size and a
    /// mask hides the rest. `enableFillCorrection` makes a short fill thinner instead of squeezing its round ends.
    Scale9ProgressBar(const Texture& foregroundTexture, const Rect& foregroundScale9Rect,
        const Texture& fillTexture, const Rect& fillScale9Rect, double bgWidth, double fillShiftY,
        double fillLeftGap, double fillRightGap, bool enableFillCorrection = false,
        bool fillMaskMode = false);

    /// Adds a label that covers the glass frame, or replaces the previous one. `shiftX` and `shiftY` move it to the
    /// right and down, in design pixels.
    void setLabel(const XTextFieldStyle& style, int shiftX = 0, int shiftY = 0);
    /// Does nothing without a label.
    void setLabelText(const std::string& text);
    /// Tints the fill.
    void setProperties(Color fillColor) { fill_->setTint(fillColor); }
    /// Adds a centred image behind the bar. Here, `bgWidth` is the width of that image.
    void setBackgroundImage(const Texture& backgroundTexture, const Rect& scale9Grid, double bgWidth,
        Color color = WHITE, double alpha = 1);

    /// From 0 to 1
    double value() const { return value_; }
    void setValue(double value);
    /// Replaces any running animation.
    void animateValues(double progress, double duration = 1, double delay = 0, Ease transition = Ease::out);

private:
    void showValue();

    Ref<Image> glass_, fill_;
    Ref<Quad> fillMask_; // in the fill's coordinates; null if the fill is stretched
    Ref<XTextField> label_;
    double room_; // the width available to the fill
    bool enableFillCorrection_;
    double value_ = 0;
    ClockId valueTween_ = 0;
};
