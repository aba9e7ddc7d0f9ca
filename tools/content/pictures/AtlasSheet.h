// Packs images into a texture atlas and writes its XML.
#pragma once
#include "Gallery.h"

/// Images are two transparent pixels apart and one from the edge; antialiasing of rotated images relies on that gap.
struct AtlasSheet {
    AtlasSheet(const std::vector<Drawn*>& pictures, const std::string& imageName);

    Surface surface;
    std::string xml;
};
