#include "runtime/display/slices.h"

std::array<Slice, 3> sliced(const Cut& cut)
{
    const auto& [pixels, start, middle, length, unit, stretches] = cut;
    if (middle <= 0 || start < 0 || start + middle > pixels)
        return {Slice{}, Slice{0, pixels, 0, length}, Slice{}};
    const double end = pixels - start - middle;
    const double missing = std::min(0.0, length - (start + end) * unit);
    const double toStart = std::clamp(start * unit + missing / 2, 0.0, length);
    const double toEnd = missing < 0 ? length - toStart : end * unit;
    // Inset by half a texel, or the ends would bleed into the stretched middle.
    const double inset = stretches ? std::min(0.5, middle * 0.499) : 0;
    const double first = start > 0 ? inset : 0, last = end > 0 ? inset : 0;
    return {Slice{0, start, 0, toStart},
        Slice{start + first, middle - first - last, toStart, length - toStart - toEnd},
        Slice{pixels - end, end, length - toEnd, toEnd}};
}
