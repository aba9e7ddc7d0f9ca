// Finds the regions of the window that look different from the previous frame.
#pragma once
#include "runtime/drawing/DrawList.h"

/// A part of a texture whose pixels were replaced, in texture coordinates (0 to 1).
struct TextureChange {
    std::uint32_t sheet = 0; // id of the GPU texture
    float layer = 0; // the layer that has changed, if the texture is an array of layers
    float left = 0, top = 0, right = 1, bottom = 1;
};

/// Divides the window into tiles and hashes, for each tile, all quads that touch it in drawing order. A tile is damaged
/// if its hash differs from the previous frame's or one of its quads samples a changed texture.
class DamageTracker {
public:
    static constexpr std::size_t MAX_REGIONS = 8;

    /// Compares the list with the one of the previous call. Returns the regions to redraw, which may overlap: none if
    /// nothing has changed, the whole window on the first call and after a resize.
    const std::vector<PixelRect>& update(
        const DrawList& list, std::span<const TextureChange> changes, int width, int height);

private:
    /// A rectangle of tiles; right and bottom are exclusive.
    struct Box {
        int left, top, right, bottom;

        int area() const { return (right - left) * (bottom - top); }
        Box united(const Box& other) const;
        /// Returns the number of tiles that merging the two would redraw needlessly.
        int wasteWith(const Box& other) const { return united(other).area() - area() - other.area(); }
    };

    struct Cell {
        std::uint64_t hash = 0;
        bool stale = false; // samples a changed texture
    };

    void resize(int width, int height);
    void addCall(const DrawList& list, const DrawCall& call, std::span<const TextureChange> changes);
    Box tilesUnder(const Vertex* quad, const PixelRect& clip) const;
    void findBoxes();
    void addBox(const Box& box);

    int width_ = 0, height_ = 0;
    int tileShift_ = 0; // a tile is 2^tileShift_ pixels wide and high
    int columns_ = 0, rows_ = 0;
    std::vector<std::uint64_t> hashes_, previousHashes_;
    std::vector<std::uint8_t> stale_; // tiles that are damaged whatever their hash
    std::vector<Cell> passes_; // one for each off-screen DrawPass, which is not divided into tiles
    std::vector<Box> boxes_;
    std::vector<PixelRect> regions_;
};
