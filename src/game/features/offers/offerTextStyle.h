// The text style of offer prices and sale badges.
#pragma once
#include "game/assets/XTextFieldStyle.h"

/// Offer layouts give their sizes for a condensed font. The bundled one is wider, so it is drawn smaller.
constexpr XTextFieldStyle offerTextStyle(double nominalSize)
{
    return XTextFieldStyle::houseHolidaySans(int(nominalSize * 0.68));
}
