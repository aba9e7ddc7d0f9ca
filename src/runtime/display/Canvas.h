// A render texture that keeps its content between frames, such as the foil of a scratch card. Not related to
// the canvas edition.
#pragma once
#include "runtime/drawing/DrawList.h"
#include "runtime/drawing/Texture.h"

class View;

/// Drawing takes effect immediately; a view with Blend::erase removes pixels. The content is lost with the graphics
/// context, so redraw on Stage::GRAPHICS_RENEWED. Without a window the canvas stays transparent.
class Canvas : public Object {
public:
    /// The size is in view units, with `scale` pixels per unit.
    Canvas(double width, double height, double scale = 1);

    const Texture& texture() const { return texture_; }

    /// Draws the view as if it were a child, with its transform, alpha and blend mode.
    void draw(const View& view);
    void clear();

private:
    /// Draws `list_` into the texture. `clear` erases the texture first.
    void send(bool clear);

    Texture texture_;
    DrawList list_;
};
