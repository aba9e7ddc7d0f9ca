// Previews for artists: mock screens, contact sheets and clip strips.
#pragma once
#include "AnimationBundle.h"

/// Renders the mock screens, which are the files scenes/*.svg in the folder `content`. In these files,
/// <pic name="bars/cash" x="" y="" width="" height=""/> places one of the game's images.
void drawScenes(
    const std::filesystem::path& content, const ImageLibrary& library, const std::filesystem::path& previews);

void drawContactSheets(const ImageLibrary& library, const std::filesystem::path& folder);

/// Renders each clip, except placeholders, as a strip of eight frames.
void drawStrips(const AnimationBundle& bundle, const std::filesystem::path& folder);
