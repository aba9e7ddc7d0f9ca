// Circles, rectangles and polygons, each of one colour. As a mask it cuts to exactly what it covers.
#pragma once
#include "runtime/display/View.h"

class Shape : public View {
public:
    /// For what is added from now on.
    void setColor(Color color) { color_ = color; }

    void addRectangle(const Rect& area);
    void addRoundedRectangle(const Rect& area, double radius);
    void addCircle(Point middle, double radius);
    /// All corners must be seen from the first one.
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
