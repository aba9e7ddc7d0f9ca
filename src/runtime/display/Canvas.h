// A picture that is drawn at run time and keeps what it holds: a foil that is scratched off, a trail.
#pragma once
#include "runtime/drawing/DrawList.h"
#include "runtime/drawing/Texture.h"

class View;

/// What is drawn is there at once, and an erasing view takes it away again. After the graphics card has lost its
/// memory the canvas is clear; Stage::GRAPHICS_RENEWED is the time to draw it anew. In a run without a window it
/// stays clear.
class Canvas : public Object {
public:
    /// In units, of which each has `scale` pixels.
    Canvas(double width, double height, double scale = 1);

    const Texture& texture() const { return texture_; }

    /// As if the view were a child: with its place, alpha and blend mode.
    void draw(const View& view);
    void clear();

private:
    void send(bool clear);

    Texture texture_;
    DrawList list_;
};
