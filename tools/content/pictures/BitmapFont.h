// Builds the glyph sheet of a bitmap font.
#pragma once
#include "Surface.h"

#include <vector>

/// White glyphs from Basic Latin to Latin Extended-A, with a description in the BMFont format.
struct BitmapFont {
    /// Each glyph comes from the first font file that has it. `face` is the name by which the game finds the font.
    /// `size` is the font size in pixels.
    BitmapFont(const std::vector<std::string>& fontFiles, const std::string& face, int size);

    Surface sheet;
    std::string description;
};
