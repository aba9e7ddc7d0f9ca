// A star that flies from the middle of the loading screen to its edge, and begins anew there.
#pragma once
#include "runtime/drawing/Painter.h"

class StarItem {
public:
    /// About the centre, on a stage of that size. `startRadius` is where the nearest stars begin, `maxRadius` the
    /// farthest.
    StarItem(const Texture& closeTexture, const Texture& farTexture, int startX, int startY, int maxX,
        int maxY, int startRadius, int maxRadius);

    /// Where it is when the whole field has come so far.
    void setProgress(double progress);
    /// Pushes it aside until it begins anew.
    void tween(double x, double y);

    Point position() const { return position_; }
    void paint(Painter& painter, const Pen& outer) const;

private:
    double size(double part) const;

    double farRatio_; // 0 is the nearest
    bool isCloseStar_;
    int curve_; // near ones gather speed
    double startDistance_, finishDistance_;
    double shift_; // so that they don't all begin at once
    double explicitAlpha_;
    Point direction_;
    int startX_, startY_;
    Point startShift_;
    double smallest_;

    Texture texture_;
    Point position_;
    double scale_ = 1, alpha_ = 0, rotation_ = 0;
};
