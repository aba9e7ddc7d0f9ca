// A GPU texture array that can also be a render target.
#pragma once
#include "runtime/drawing/Bitmap.h"

class GlTexture {
public:
    GlTexture(int width, int height, int layers = 1);
    ~GlTexture();
    GlTexture(const GlTexture&) = delete;
    GlTexture& operator=(const GlTexture&) = delete;

    int width() const { return width_; }
    int height() const { return height_; }

    /// Returns false if the texture was lost together with its graphics context. Doesn't ask the driver, which could take long.
    bool exists() const { return context_ == contexts; }
    /// Call this for each new graphics context.
    static void loseAll() { ++contexts; }

    void bind() const;
    /// Copies the bitmap into a layer, with its top left corner at x, y.
    void write(int x, int y, int layer, const Bitmap& bitmap);
    /// Copies all layers of another texture of the same width and height.
    void copyLayers(const GlTexture& other);

    /// Makes the first layer the render target, until another one is set. `clear` makes the layer transparent first.
    void beginDrawing(bool clear);
    /// Reads back the first layer. Works only after beginDrawing() has been called.
    Bitmap read() const;

private:
    unsigned name_ = 0, framebuffer_ = 0, stencil_ = 0; // ids of OpenGL objects
    int width_, height_, layers_;
    static inline int contexts = 0; // counts them
    int context_ = contexts;
};
