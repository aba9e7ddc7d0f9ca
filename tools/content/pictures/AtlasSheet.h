// Packs images into a texture atlas and writes its XML.
#pragma once
#include "ImageLibrary.h"

/// Images are two transparent pixels apart and one from the edge; antialiasing of rotated images relies on that gap.
struct AtlasSheet {
    /// Also sets each image's `x` and `y` to its position in the atlas. `imageName` is the atlas's file name, for the
    /// XML.
    AtlasSheet(const std::vector<RenderedImage*>& pictures, const std::string& imageName);

    Surface surface;
    std::string xml;
};
