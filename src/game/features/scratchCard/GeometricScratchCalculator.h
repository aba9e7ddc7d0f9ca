// Decides when a scratch card's foil counts as scratched off. The foil is divided into 3 x 3 cells, with a zone inside
// each cell. The foil is scratched off once strokes have touched all nine zones.
#pragma once
#include "runtime/drawing/Geometry.h"

class GeometricScratchCalculator {
public:
    static constexpr double padding = 14; // design pixels between a zone and the edge of its cell
    static constexpr std::size_t ZONE_COUNT = 9;

    /// `width` and `height` are the size of the foil. `scale` is the length of a design pixel in the same unit.
    GeometricScratchCalculator(double scale, double width, double height);

    /// Starts a stroke.
    void startTracking(double x, double y);
    /// Continues the stroke to a point, marks the zones on the way as hit, and returns the distance moved.
    double track(double x, double y);
    void reset() { hits_ = {}; }
    bool checkAllHits() const { return std::ranges::all_of(hits_, std::identity()); }

    /// The nine zones, row by row from the top left.
    const std::array<Rect, ZONE_COUNT>& rects() const { return rects_; }
    /// Whether each zone has been hit, in the order of rects().
    const std::array<bool, ZONE_COUNT>& hits() const { return hits_; }

private:
    std::array<Rect, ZONE_COUNT> rects_;
    std::array<bool, ZONE_COUNT> hits_{};
    Point last_;
};
