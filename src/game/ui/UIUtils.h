// Things that many views do with others.
#pragma once
#include "runtime/display/Shape.h"
#include "runtime/drawing/Texture.h"

class Quad;

struct UIUtils {
    /// A mask with round corners. All in pixels of the large pictures.
    static Ref<Shape> createRoundedRectMaskCanvas(
        double width, double height, double cornerRadius, double shiftX = 0, double shiftY = 0);

    /// Scales a view so that it covers the bounds, but never beyond `maxBounds`, and puts it against their edges.
    static void fitInBounds(View* view, const Rect& targetBounds, const std::optional<Rect>& maxBounds = {},
        HAlign across = HAlign::right, VAlign down = VAlign::center);

    /// A bar between two equal ends, the right one mirrored.
    static void addTile3Images(View* container, const Texture& sideTexture, const Texture& centerTexture,
        int width, double x = 0, double y = 0);

    /// The view appears out of nothing and overshoots.
    static void makePopTween(View* target, double delay);

    // For developers, who want to see where something lies

    static void addBoundQuad(View* container, const Rect& bounds, Color color);
    /// The same quad for the same id, in a new place. Without a colour it has one of its own.
    static Quad* drawQuad(const std::string& id, double x, double y, double width = 100, double height = 100,
        double alpha = 0.4, std::optional<Color> color = {});
    static Quad* getDrawQuad(const std::string& id);
    static void removeDrawQuad(const std::string& id);
};
