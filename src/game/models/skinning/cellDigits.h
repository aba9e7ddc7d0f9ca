// The text style of the numbers on a bingo card.
#pragma once
#include "game/assets/XTextFieldStyle.h"

/// The numbers are drawn with a bitmap font. `name` is the first part of the font's name, and the colour's decimal
/// value is the second: "cell_" and WHITE give "cell_16777215". Skins with the same `name` and colour share the font,
/// so always pass the same `size` for a `name`.
inline XTextFieldStyle cellDigits(const std::string& name, int size, Color color)
{
    XTextFieldStyle style = XTextFieldStyle::getWalrus(size, color);
    style.fontName = name + std::to_string(color);
    style.charset = "1234567890";
    style.charsetSourceFontName = Fonts::CHATEAU_DE_GARAGE;
    return style;
}
