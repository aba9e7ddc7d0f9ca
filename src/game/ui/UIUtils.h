// Layout, animation and debugging helpers for views.
#pragma once
#include "runtime/display/Shape.h"
#include "runtime/drawing/Texture.h"

class Quad;

struct UIUtils {
    /// Creates a rounded rectangle mask. All values are in design pixels.
    static Ref<Shape> createRoundedRectMaskCanvas(
        double width, double height, double cornerRadius, double shiftX = 0, double shiftY = 0);

    /// Scales a view until it covers all of `targetBounds`, so a part of it may extend beyond them. `maxBounds` limits
    /// the size of the view. Then aligns the view with `targetBounds`.
    static void fitInBounds(View* view, const Rect& targetBounds, const std::optional<Rect>& maxBounds = {},
        HAlign hAlign = HAlign::right, VAlign vAlign = VAlign::center);

    /// Adds a three-slice bar whose right cap mirrors the left one. `width` is the width of the whole bar. All lengths
    /// are in stage units.
    static void addTile3Images(View* container, const Texture& sideTexture, const Texture& centerTexture,
        int width, double x = 0, double y = 0);

    /// Scales the view up from zero with an overshoot.
    static void makePopTween(View* target, double delay);

    // Debug overlays that visualize bounds

    static void addBoundQuad(View* container, const Rect& bounds, Color color);
    /// Creates or moves the quad with this id. A colour is chosen if none is given.
    static Quad* drawQuad(const std::string& id, double x, double y, double width = 100, double height = 100,
        double alpha = 0.4, std::optional<Color> color = {});
    static Quad* getDrawQuad(const std::string& id);
    static void removeDrawQuad(const std::string& id);
};
