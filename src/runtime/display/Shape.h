// A view that draws circles, rectangles and polygons in solid colours. As a mask, it clips to its exact outline.
#pragma once
#include "runtime/display/View.h"

class Shape : public View {
public:
    /// Sets the colour of the shapes added next.
    void setColor(Color color) { color_ = color; }

    void addRectangle(const Rect& area);
    void addRoundedRectangle(const Rect& area, double radius);
    void addCircle(Point center, double radius);
    /// The polygon is drawn as a triangle fan, so straight lines from the first corner to all others must
    /// stay inside it.
    void addPolygon(std::vector<Point> corners);
    void clear();

protected:
    void paint(Painter& painter, const Pen& pen) const override;

    Rect ownBounds() const override { return bounds_; }
    bool covers(Point point) const override;

private:
    struct Part {
        std::vector<Point> corners;
        Color color;
    };

    std::vector<Part> parts_;
    Rect bounds_;
    Color color_ = WHITE;
};
