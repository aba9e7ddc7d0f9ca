// Many pictures that keep their places, drawn as one view: a board of tiles, a row of digits.
#pragma once
#include "runtime/display/Image.h"

class MeshBatch : public View {
public:
    /// A copy of the image, where it would lie as a child, with its tint and alpha.
    void addImage(const Image& image);
    /// Only a part of its texture, in pixels, in the place of the whole.
    void addImage(const Image& image, const Rect& part);
    void clear();

    /// Multiplied into all of them.
    Color tint() const { return tint_; }
    void setTint(Color tint) { tint_ = tint; }

protected:
    void paint(Painter& painter, const Pen& pen) const override;

    Rect ownBounds() const override { return bounds_; }

private:
    struct Piece {
        Texture texture;
        Affine matrix;
        Rect to, from;
        Color tint;
        double alpha;
        bool smooth;
    };

    std::vector<Piece> pieces_;
    Rect bounds_;
    Color tint_ = WHITE;
};
