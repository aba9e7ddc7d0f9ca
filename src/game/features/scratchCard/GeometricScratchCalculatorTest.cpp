/*
 * Draws one stroke per case on a 300 x 300 foil and compares the nine hit flags, row by row, with
 * a pattern.
 */
#include "game/features/scratchCard/GeometricScratchCalculator.h"

namespace {

TEST(GeometricScratchCalculator, strokeHitsTheZonesThatItTouchesOrCrosses)
{
    // The zones span 14 to 86, 114 to 186 and 214 to 286 on both axes, so the stroke along y = 100
    // runs through the gap between two rows.
    const struct {
        Point from, to;
        const char* hits;
    } cases[] = {{{-20, 150}, {320, 150}, "...xxx..."}, {{250, 320}, {250, 150}, ".....x..x"},
        {{0, 0}, {300, 300}, "x...x...x"}, {{-20, 100}, {320, 100}, "........."},
        {{14, 14}, {14, 14}, "x........"}, {{86, 50}, {86, 50}, "........."}};
    for (const auto& [from, to, hits] : cases) {
        GeometricScratchCalculator zones(1, 300, 300);
        zones.startTracking(from.x, from.y);
        zones.track(to.x, to.y);
        std::string found;
        for (const bool hit : zones.hits())
            found += hit ? 'x' : '.';
        EXPECT_EQ(found, hits) << from.x << "," << from.y;
    }
}

}
