// A sheet of letters for the texts that the game sets without a font file.
#pragma once
#include "Surface.h"

#include <vector>

/// White letters from Basic Latin to Latin Extended-A, and their list in the BMFont form.
struct BitmapFont {
    /// Letters that the first font file lacks come from the next. `face` is the name under which the game finds the sheet.
    BitmapFont(const std::vector<std::string>& fontFiles, const std::string& face, int size);

    Surface sheet;
    std::string description;
};
