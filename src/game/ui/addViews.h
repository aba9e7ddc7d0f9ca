// Adds common views to a parent. The parameters are always the parent, the look and the place, then the optional ones.
// Lengths are in design pixels, and textures are those of the common atlas.
#pragma once
#include "game/ui/designPixels.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

/// Adds an untouchable image with its pivot in its centre.
Image* addIcon(View* parent, std::string_view texture, Point centre, double scale = 1);
/// Adds a nine-slice image that fills the area. Its pivot is in the top left corner. `grid` is the part of the texture
/// that stretches; by default, only the middle does.
Image* addPanel(View* parent, std::string_view texture, const Rect& area, const Rect& grid = {});
/// Adds an untouchable label that shrinks its text to fit the area, with its pivot in its centre.
XTextField* addLabel(View* parent, const XTextFieldStyle& style, const Rect& area, std::string text = "");

/// Returns the area of this size around a point.
constexpr Rect areaAround(Point centre, double width, double height)
{
    return {centre.x - width / 2, centre.y - height / 2, width, height};
}
