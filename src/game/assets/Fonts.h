// The game's font names, and bitmap fonts for digits that are generated on first use.
#pragma once
#include "game/core/ShortText.h"

struct XTextFieldStyle;

using FontName = ShortText<32>;

struct Fonts {
    static constexpr const char* WALRUS_BOLD = "Walrus Bold";
    static constexpr const char* CHATEAU_DE_GARAGE = "Chateau de Garage";
    static constexpr const char* HOUSE_HOLIDAY_SANS = "House Holiday Sans";
    static constexpr const char* MATRIX_COMPLEX = "Matrix Complex NC";
    /// The game's default font, which has glyphs for most languages. Despite the name, it is not the device's font.
    static constexpr const char* SYSTEM = "";

    /// Whether the font has a glyph for every character of the text. Used to decide if a player's name
    /// must fall back to the font SYSTEM.
    static bool allCharsInFont(std::string_view fontName, std::string_view text);

    /// Generates the bitmap font of a style that has a `charset`, unless the font already exists.
    static void dynamicCreateBitmapFont(const XTextFieldStyle& style);
    /// Removes a generated bitmap font. `name` is the `fontName` of its style.
    static void disposeDynamicBitmapFont(std::string_view name);
};
