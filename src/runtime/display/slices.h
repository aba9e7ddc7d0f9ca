// Slicing and tiling of a texture along one axis.
#pragma once

/// A source span in texture pixels and its destination in view units.
struct Slice {
    double from = 0, fromSize = 0;
    double to = 0, toSize = 0;
};

/// The input of sliced(). `pixels` is the texture's size along the axis; `start` and `middle` are the sizes
/// of its first two slices, in pixels. `length` is the size to fill, in view units.
struct Cut {
    double pixels, start, middle;
    double length;
    double unit; // size of an unstretched texture pixel, in view units
    bool stretches = true; // true if the caller stretches the middle, false if it tiles it
};

/// Returns the three slices; the ends keep their size. If the length is too short for both ends, they are shrunk
/// equally. Without a middle, everything stretches. A middle that stretches loses half a source pixel where it
/// meets an end, so that the end's colours don't bleed into it.
std::array<Slice, 3> sliced(const Cut& cut);

/// Fills the slice's destination with tiles of length `tile` and crops those at the ends. Calls `draw` with a Slice for
/// each tile. The tiles are aligned so that one of them would start at the distance `phase` from the destination's
/// start. If there would be too many tiles, the slice is stretched instead.
template <class Draw>
void tiled(const Slice& slice, double tile, double phase, Draw draw)
{
    constexpr double mostTiles = 1000;
    if (tile <= 0 || slice.toSize / tile > mostTiles)
        return draw(slice);
    const double shift = phase - std::ceil(phase / tile) * tile; // from -tile to 0
    for (double at = shift; at < slice.toSize - 1e-9; at += tile) {
        const double begin = std::max(at, 0.0), end = std::min(at + tile, slice.toSize);
        const double pixel = slice.fromSize / tile;
        if (end > begin)
            draw(Slice{
                slice.from + (begin - at) * pixel, (end - begin) * pixel, slice.to + begin, end - begin});
    }
}
