// A bar with a level, which fills up under a flash that rides on the edge of its fill.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class Quad;

/// What a bar is made of. Lengths are pixels of the large pictures.
struct AnimatedProgressLook {
    Texture backgroundTexture, fillTexture, edgeTexture;
    double backgroundScale9X, backgroundScale9Width; // the column of the frame that stretches
    double fillScale9X, fill9Width; // and of the fill
    double maskX; // so much of the fill's texture shows at 0
    double bgWidth;
    double edgeWidthShift; // how far left of the fill's column the flash starts
};

class AnimatedProgressBar : public View {
public:
    explicit AnimatedProgressBar(const AnimatedProgressLook& look);
    ~AnimatedProgressBar() override;

    /// From 0 to 1; below 0 before it was set
    double value() const { return value_; }
    void setValue(double value);
    void setValues(double progress, std::uint32_t level);
    void animateValues(double progress, double duration = 1, double delay = 0);

protected:
    const Image& frame() const { return *frame_; }
    /// The part of the fill that shows, in the units of its texture. Moving it to the right wipes the fill away.
    Quad* fillMask() const { return fillMask_; }
    /// Where the mask has left the fill behind.
    double fillEnd() const { return maskX_ + fill_->texture().width(); }

private:
    void placeEdge();
    void flashEdge(double duration, double delay);
    void removeEdge();

    Ref<Image> frame_, fill_;
    Ref<Quad> fillMask_;
    Ref<XTextField> levelLabel_;
    Ref<Image> edge_; // while the fill moves
    Texture edgeTexture_;
    double maskX_, edgeStart_;
    double value_ = -1;
    ClockId valueTween_ = 0;
};
