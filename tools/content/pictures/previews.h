// Previews for artists: mock screens, contact sheets and clip strips.
#pragma once
#include "AnimationBundle.h"

/// Renders scenes/*.svg, in which <pic name="bars/cash" x="" y="" width="" height=""/> places an image of the pack.
void drawScenes(
    const std::filesystem::path& content, const ImageLibrary& library, const std::filesystem::path& previews);

void drawContactSheets(const ImageLibrary& library, const std::filesystem::path& folder);

/// Renders each clip, except placeholders, as a strip of eight frames.
void drawStrips(const AnimationBundle& bundle, const std::filesystem::path& folder);
