// Many pictures on one sheet, and the list that tells where each lies.
#pragma once
#include "Gallery.h"

/// Pictures lie two clear pixels apart and one from the edge; the smooth edges of tilted pictures rest on that.
struct AtlasSheet {
    AtlasSheet(const std::vector<Drawn*>& pictures, const std::string& imageName);

    Surface surface;
    std::string xml;
};
