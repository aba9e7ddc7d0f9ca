// How a picture is cut, in one direction, to fill another length than its own.
#pragma once

/// Where a stretch comes from, in pixels of the texture, and where it goes, in units of the view.
struct Slice {
    double from = 0, fromSize = 0;
    double to = 0, toSize = 0;
};

/// A length to be filled with a texture's pixels, of which the grid names the start and the middle.
struct Cut {
    double pixels, start, middle;
    double length;
    double unit; // size of a pixel that is not stretched
    bool stretches = true; // the middle, which otherwise is repeated
};

/// The start and the end keep their size, and the middle lies between them. A length that has no room for both ends
/// takes as much from each; without a middle everything stretches.
std::array<Slice, 3> sliced(const Cut& cut);

/// The slice again and again, each `tile` long; the last one is cut. `phase` is where one of them begins.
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
