// A dark overlay over the whole stage with one hole, used as a spotlight.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Scale9Image.h"

/// By default it blocks all touches, even in the hole. The owner sets its alpha.
class AlphaMask : public View {
public:
    /// The hole is centred at x, y. Without an override size, the mask covers the stage.
    AlphaMask(double x, double y, double width, double height, double overrideStageWidth = 0,
        double overrideStageHeight = 0);

    /// Lets touches through to the views below: everywhere, or only in the hole if `everywhere` is false.
    void letTouchesThrough(bool everywhere);

    /// Animates the hole, replacing any running animation. `instant` moves it in the next frame.
    void tween(double x, double y, double width, double height, bool instant = false, double time = 0.2,
        double delay = 0, Ease transition = Ease::out, Callback<> onComplete = {});

    // The hole's centre and size. The setters are for tween(), which animates these values. Calling a setter alone does
    // not redraw the hole.
    double maskX() const { return maskX_; }
    void setMaskX(double x) { maskX_ = x; }
    double maskY() const { return maskY_; }
    void setMaskY(double y) { maskY_ = y; }
    double maskWidth() const { return maskWidth_; }
    void setMaskWidth(double width) { maskWidth_ = width; }
    double maskHeight() const { return maskHeight_; }
    void setMaskHeight(double height) { maskHeight_ = height; }

private:
    void fit();

    double maskX_, maskY_, maskWidth_, maskHeight_;
    double overrideStageWidth_, overrideStageHeight_; // 0 uses the stage's size
    std::array<Ref<Quad>, 4> alphaMaskQuads_; // top, bottom, left, right
    Ref<Scale9Image> alphaMaskImage_;
    ClockId movement_ = 0;
};
