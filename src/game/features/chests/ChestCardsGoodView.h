// One of the goods listed in the chest popup: the number of cards that the chest can hold, on a bar, with small cards
// as the icon.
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
