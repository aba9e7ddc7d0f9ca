// Many static images drawn as one view, such as a board of tiles or a row of digits.
#pragma once
#include "runtime/display/Image.h"

class MeshBatch : public View {
public:
    /// Adds a copy of the image, with its transform, tint and alpha.
    void addImage(const Image& image);
    /// Adds a copy that shows only a part of the texture, in pixels, stretched over the image's area.
    void addImage(const Image& image, const Rect& part);
    void clear();

    /// A colour that is multiplied with every image's own tint.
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
