// The letterings of the game, and the fonts of digits that are drawn when a text first asks for them.
#pragma once
#include "game/core/ShortText.h"

struct XTextFieldStyle;

using FontName = ShortText<32>;

struct Fonts {
    static constexpr const char* WALRUS_BOLD = "Walrus Bold";
    static constexpr const char* CHATEAU_DE_GARAGE = "Chateau de Garage";
    static constexpr const char* HOUSE_HOLIDAY_SANS = "House Holiday Sans";
    static constexpr const char* MATRIX_COMPLEX = "Matrix Complex NC";
    /// The device's own, which has the letters of all languages.
    static constexpr const char* SYSTEM = "";

    /// Whether a text can be shown in one of the two display fonts. A name with other letters is shown in the
    /// system's font altogether.
    static bool allCharsInFont(std::string_view fontName, std::string_view text);

    /// Draws the font of a style that has a charset, unless it is there already.
    static void dynamicCreateBitmapFont(const XTextFieldStyle& style);
    static void disposeDynamicBitmapFont(std::string_view name);
};
