// A progress bar with a level label. While it fills, a flash follows the edge of the fill.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class Quad;

/// The textures and metrics of a bar, in design pixels (720p).
struct AnimatedProgressLook {
    Texture backgroundTexture, fillTexture, edgeTexture;
    double backgroundScale9X, backgroundScale9Width; // the stretchable column of the frame
    double fillScale9X, fill9Width; // the stretchable column of the fill
    double maskX; // the visible width of the fill at value 0
    double bgWidth;
    double edgeWidthShift; // the flash starts this far left of the fill's column
};

class AnimatedProgressBar : public View {
public:
    explicit AnimatedProgressBar(const AnimatedProgressLook& look);
    ~AnimatedProgressBar() override;

    /// From 0 to 1; negative until first set.
    double value() const { return value_; }
    void setValue(double value);
    void setValues(double progress, std::uint32_t level);
    void animateValues(double progress, double duration = 1, double delay = 0);

protected:
    const Image& frame() const { return *frame_; }
    /// The mask of the fill, in texture units. Moving it to the right wipes the fill away.
    Quad* fillMask() const { return fillMask_; }
    /// Returns the mask's x at which the fill is completely wiped away.
    double fillEnd() const { return maskX_ + fill_->texture().width(); }

private:
    void placeEdge();
    void flashEdge(double duration, double delay);
    void removeEdge();

    Ref<Image> frame_, fill_;
    Ref<Quad> fillMask_;
    Ref<XTextField> levelLabel_;
    Ref<Image> edge_; // exists while the fill animates
    Texture edgeTexture_;
    double maskX_, edgeStart_;
    double value_ = -1;
    ClockId valueTween_ = 0;
};
