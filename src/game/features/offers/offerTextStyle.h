// The text style of offer prices and sale badges.
#pragma once
#include "game/assets/XTextFieldStyle.h"

/// `nominalSize` is the size in a condensed font, for which the offers were designed. The font used here is wider, so
/// its size is reduced.
constexpr XTextFieldStyle offerTextStyle(double nominalSize)
{
    return XTextFieldStyle::houseHolidaySans(int(nominalSize * 0.68));
}
