// A progress bar with a level label. While it fills, a flash of light (the edge) marks the end of the fill.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class Quad;

/// The textures and metrics of a bar, in design pixels (720p). The background and the fill are stretched to
/// `bgWidth` by widening one column of each texture.
struct AnimatedProgressLook {
    Texture backgroundTexture, fillTexture, edgeTexture;
    double backgroundScale9X, backgroundScale9Width; // the column of the background that is stretched
    double fillScale9X, fill9Width; // the column of the fill that is stretched
    double maskX; // the width of the fill that is visible at value 0, measured before the fill is stretched
    double bgWidth;
    double edgeWidthShift; // at value 0, the middle of the edge is at x = fillScale9X - edgeWidthShift
};

class AnimatedProgressBar : public View {
public:
    explicit AnimatedProgressBar(const AnimatedProgressLook& look);
    ~AnimatedProgressBar() override;

    /// The displayed progress, from 0 to 1; negative until first set.
    double value() const { return value_; }
    void setValue(double value);
    void setValues(double progress, std::uint32_t level);
    /// Moves the fill to `progress`. Times are in seconds.
    void animateValues(double progress, double duration = 1, double delay = 0);

protected:
    const Image& background() const { return *background_; }
    /// The fill is visible only inside this rectangle, which is stretched together with it: if the rectangle is half as
    /// wide as the fill's texture, half of the fill is visible. To empty a full bar from the left, move the rectangle
    /// to the right until its x is fillEnd().
    Quad* fillMask() const { return fillMask_; }
    double fillEnd() const { return maskX_ + fill_->texture().width(); }

private:
    void placeEdge();
    void showEdge(double duration, double delay);
    void removeEdge();

    Ref<Image> background_, fill_;
    Ref<Quad> fillMask_;
    Ref<XTextField> levelLabel_;
    Ref<Image> edge_; // exists while the fill animates
    Texture edgeTexture_;
    double maskX_, edgeStart_; // the fill's visible width and the edge's x at value 0
    double value_ = -1;
    ClockId valueTween_ = 0;
};
