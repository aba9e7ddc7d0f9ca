// Pictures for the eye of whoever draws: mock screens, and sheets of everything that has been drawn.
#pragma once
#include "AnimationBundle.h"

/// The pictures of scenes/*.svg, where <pic name="bars/cash" x="" y="" width="" height=""/> shows a picture of the pack.
void drawScenes(
    const std::filesystem::path& content, const Gallery& gallery, const std::filesystem::path& looks);

void drawContactSheets(const Gallery& gallery, const std::filesystem::path& folder);

/// Each clip that has been animated as a strip of eight frames.
void drawStrips(const AnimationBundle& bundle, const std::filesystem::path& folder);
