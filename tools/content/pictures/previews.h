// Previews for artists: contact sheets and clip strips.
#pragma once
#include "AnimationBundle.h"

void drawContactSheets(const ImageLibrary& library, const std::filesystem::path& folder);

/// Renders each clip, except placeholders, as a strip of eight frames.
void drawStrips(const AnimationBundle& bundle, const std::filesystem::path& folder);
