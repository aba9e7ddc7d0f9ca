// A star that flies from the centre of the loading screen to its edge, and then restarts.
#pragma once
#include "runtime/drawing/Painter.h"

class StarItem {
public:
    /// (`startX`, `startY`) is the centre and (`maxX`, `maxY`) the stage size. Each star gets a random depth.
    /// The nearest ones start at a distance of `startRadius` from the centre, the farthest ones at `maxRadius`. Some
    /// near stars use `closeTexture`.
    StarItem(const Texture& closeTexture, const Texture& farTexture, int startX, int startY, int maxX,
        int maxY, int startRadius, int maxRadius);

    /// Positions the star. `progress` is the distance that the star field has moved so far, in stage units.
    void setProgress(double progress);
    /// Adds an offset to the star's position, which lasts until the star restarts. Despite the name, nothing is
    /// animated.
    void tween(double x, double y);

    Point position() const { return position_; }
    /// Draws the star. `outer` holds the transform and the opacity of the view that contains the stars.
    void paint(Painter& painter, const Pen& outer) const;

private:
    /// Returns the scale after this part (0 to 1) of the flight.
    double size(double part) const;

    double farRatio_; // 0 is the nearest
    bool isCloseStar_; // one of the near stars that use `closeTexture`
    int curve_; // near stars accelerate: 2 squares the progress of the flight, 3 cubes it
    double startDistance_, finishDistance_; // from the centre
    double shift_; // phase offset, to stagger the stars
    double explicitAlpha_; // the star's opacity once it has faded in
    Point direction_;
    int startX_, startY_;
    Point startShift_; // the sum of the offsets from tween()
    double smallest_; // the least width of a star that uses `farTexture`, in stage units

    Texture texture_;
    Point position_;
    double scale_ = 1, alpha_ = 0, rotation_ = 0;
};
