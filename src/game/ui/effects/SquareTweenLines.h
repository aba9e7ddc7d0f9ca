// A shockwave around a rectangle: four dark lines that move outwards and become thinner.
#pragma once
#include "runtime/display/Quad.h"

class SquareTweenLines : public View {
public:
    /// Adds the lines at the back of the container, around a rectangle centred at x, y. They move outwards by
    /// `distance` and remove themselves after `time` seconds. With a distance of 0 they don't move.
    static void show(View* container, double x, double y, double startWidth, double startHeight,
        int lineThick, double distance = 0, double time = 0.28, double alpha = 0.5);

    /// Used by show(), which then tweens value() from 0 to `distance`.
    SquareTweenLines(double startWidth, double startHeight, int lineThick, double distance);

    /// The distance the lines have moved outwards so far.
    double value() const { return value_; }
    void setValue(double value);

private:
    void place();

    double startWidth_, startHeight_;
    int lineThick_;
    double distance_;
    double value_ = 0;
    std::array<Ref<Quad>, 4> lines_; // top, bottom, left, right
};
