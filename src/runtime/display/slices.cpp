#include "runtime/display/slices.h"

std::array<Slice, 3> sliced(const Cut& cut)
{
    const auto& [pixels, start, middle, length, unit, stretches] = cut;
    if (middle <= 0 || start < 0 || start + middle > pixels)
        return {Slice{}, Slice{0, pixels, 0, length}, Slice{}};
    const double end = pixels - start - middle;
    const double missing = std::min(0.0, length - (start + end) * unit);
    const double startLength = std::clamp(start * unit + missing / 2, 0.0, length);
    const double endLength = missing < 0 ? length - startLength : end * unit;
    // Inset by half a texel, or the ends would bleed into the stretched middle.
    const double inset = stretches ? std::min(0.5, middle * 0.499) : 0;
    const double startInset = start > 0 ? inset : 0, endInset = end > 0 ? inset : 0;
    return {Slice{0, start, 0, startLength},
        Slice{start + startInset, middle - startInset - endInset, startLength,
            length - startLength - endLength},
        Slice{pixels - end, end, length - endLength, endLength}};
}
