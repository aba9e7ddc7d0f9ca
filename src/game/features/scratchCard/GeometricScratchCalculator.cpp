/*
 * Lays out the zones and records which ones a stroke touches. track() tests the whole segment from
 * the last point to the new one, so a fast stroke that jumps over a zone between two touch events
 * still hits it. Hits add up over several strokes until reset().
 */
#include "game/features/scratchCard/GeometricScratchCalculator.h"

namespace {

/// Segments that only touch also cross. Parallel segments never do.
bool segmentsCross(Point a1, Point a2, Point b1, Point b2)
{
    const double denominator = (a2.x - a1.x) * (b2.y - b1.y) - (a2.y - a1.y) * (b2.x - b1.x);
    // The denominator is also 0 if a segment is a single point, as in startTracking(). Then only
    // contains() can hit a zone.
    if (denominator == 0)
        return false;
    const double ua = ((a1.y - b1.y) * (b2.x - b1.x) - (a1.x - b1.x) * (b2.y - b1.y)) / denominator;
    const double ub = ((a1.y - b1.y) * (a2.x - a1.x) - (a1.x - b1.x) * (a2.y - a1.y)) / denominator;
    return ua >= 0 && ua <= 1 && ub >= 0 && ub <= 1;
}

bool crossesEdge(Point from, Point to, const Rect& zone)
{
    const std::array<Point, 4> corners{
        {{zone.x, zone.y}, {zone.right(), zone.y}, {zone.right(), zone.bottom()}, {zone.x, zone.bottom()}}};
    for (std::size_t i = 0; i < corners.size(); ++i)
        if (segmentsCross(from, to, corners[i], corners[(i + 1) % corners.size()]))
            return true;
    return false;
}

}

GeometricScratchCalculator::GeometricScratchCalculator(double scale, double width, double height)
{
    // At scale 1, a foil of 300 x 300 has cells 100 wide, and the first zone spans 14 to 86.
    const double inset = padding * scale, cellWidth = width / 3, cellHeight = height / 3;
    for (std::size_t i = 0; i < ZONE_COUNT; ++i) {
        const std::size_t row = i / 3, column = i % 3;
        rects_[i] = {double(column) * cellWidth + inset, double(row) * cellHeight + inset,
            cellWidth - 2 * inset, cellHeight - 2 * inset};
    }
}

void GeometricScratchCalculator::startTracking(double x, double y)
{
    // Setting last_ first keeps track() from joining the end of the previous stroke to the start
    // of this one.
    last_ = {x, y};
    track(x, y);
}

double GeometricScratchCalculator::track(double x, double y)
{
    const Point to{x, y}, from = std::exchange(last_, to);
    for (std::size_t i = 0; i < ZONE_COUNT; ++i)
        hits_[i] = hits_[i] || rects_[i].contains(to) || crossesEdge(from, to, rects_[i]);
    return std::hypot(to.x - from.x, to.y - from.y);
}
