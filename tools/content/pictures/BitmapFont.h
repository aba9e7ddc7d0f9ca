// Builds the glyph sheet of a bitmap font.
#pragma once
#include "Surface.h"

#include <vector>

/// White glyphs from Basic Latin to Latin Extended-A, with a description in the BMFont format.
struct BitmapFont {
    /// Missing glyphs fall back to the next font file. `face` is the name that the game looks up.
    BitmapFont(const std::vector<std::string>& fontFiles, const std::string& face, int size);

    Surface sheet;
    std::string description;
};
