// The text style of the numbers on a bingo card.
#pragma once
#include "game/assets/XTextFieldStyle.h"

/// The numbers are drawn with a bitmap font that is called `name` followed by the colour. Skins whose numbers have the
/// same colour share that font.
inline XTextFieldStyle cellDigits(const std::string& name, int size, Color color)
{
    XTextFieldStyle style = XTextFieldStyle::getWalrus(size, color);
    style.fontName = name + std::to_string(color);
    style.charset = "1234567890";
    style.charsetSourceFontName = Fonts::CHATEAU_DE_GARAGE;
    return style;
}
