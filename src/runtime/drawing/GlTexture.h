// A texture on the graphics card, which can be drawn into.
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

    void bind() const;
    void write(int x, int y, int layer, const Bitmap& bitmap);

    /// From now on everything is drawn into the texture. `clear` forgets what it held.
    void beginDrawing(bool clear);
    /// What was drawn since.
    Bitmap read() const;

private:
    unsigned name_ = 0, framebuffer_ = 0, stencil_ = 0;
    int width_, height_;
};
