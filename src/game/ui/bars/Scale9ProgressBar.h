// A bar of any width that fills up: a glass frame over the fill, and a text on it.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class Quad;

/// Widths, gaps and grids are units of the stage.
class Scale9ProgressBar : public View {
public:
    /// `enableFillCorrection` makes a short fill thinner instead of squeezing its round ends. With `fillMaskMode`
    /// the fill keeps its width, and only a part of it shows.
    Scale9ProgressBar(const Texture& foregroundTexture, const Rect& foregroundScale9Rect,
        const Texture& fillTexture, const Rect& fillScale9Rect, double bgWidth, double fillShiftY,
        double fillLeftGap, double fillRightGap, bool enableFillCorrection = false,
        bool fillMaskMode = false);

    /// The shifts are pixels of the large pictures.
    void setLabel(const XTextFieldStyle& style, int shiftX = 0, int shiftY = 0);
    /// Not heard without a label.
    void setLabelText(const std::string& text);
    void setProperties(Color fillColor) { fill_->setTint(fillColor); }
    /// In the middle, below everything.
    void setBackgroundImage(const Texture& backgroundTexture, const Rect& scale9Grid, double bgWidth,
        Color color = WHITE, double alpha = 1);

    /// From 0 to 1
    double value() const { return value_; }
    void setValue(double value);
    /// Takes the place of an animation that still runs.
    void animateValues(double progress, double duration = 1, double delay = 0, Ease transition = Ease::out);

private:
    void showValue();

    Ref<Image> glass_, fill_;
    Ref<Quad> fillMask_; // in the fill's own units; none when the fill is stretched
    Ref<XTextField> label_;
    double room_; // for the fill
    bool enableFillCorrection_;
    double value_ = 0;
    ClockId valueTween_ = 0;
};
