// A line in the chest popup that tells how many cards the chest can hold. It is a bar with the number and an icon of
// small cards.
#pragma once
#include "game/features/chests/ChestValuePlate.h"

class ChestCardsGoodView : public ChestValuePlate {
public:
    /// `bgWidth` is the bar's width in stage units. `cardType` and `cardColorType` are constants of CardsIconView.
    ChestCardsGoodView(double bgWidth, int cardType, int cardColorType, const XTextFieldStyle& labelStyle,
        std::string value);

    /// Places the icon and the label, in design pixels.
    void setProperties(int iconShiftX, int iconShiftY, int labelShiftX, int labelShiftY);
};
