// An off-screen buffer in which the window's frame is drawn before it is copied to the window. Unlike the window's own
// buffer, its content survives a swap, so the next frame can redraw only what has changed.
#pragma once

class GlRetainedFrame {
public:
    GlRetainedFrame(int width, int height);
    ~GlRetainedFrame();
    GlRetainedFrame(const GlRetainedFrame&) = delete;
    GlRetainedFrame& operator=(const GlRetainedFrame&) = delete;

    bool hasSize(int width, int height) const { return width == width_ && height == height_; }

    /// Whether the coordinates are those of a window, not those of a texture, whose first row is at the top.
    bool hasWindowCoordinates() const { return windowCoordinates_; }
    void setWindowCoordinates(bool on) { windowCoordinates_ = on; }

    /// Makes this buffer the render target.
    void bind() const;
    /// Copies the buffer to the window and makes the window the render target. The scissor test must be off.
    void copyToWindow() const;

private:
    unsigned framebuffer_ = 0, colors_ = 0, stencil_ = 0;
    int width_, height_;
    bool windowCoordinates_ = true;
};
