// A value plate with two small cards as its icon. The chest popup shows card counts on it.
#pragma once
#include "game/features/chests/ChestValuePlate.h"

class ChestCardsGoodView : public ChestValuePlate {
public:
    /// `bgWidth` is in stage units. The card type and color are those of CardsIconView.
    ChestCardsGoodView(double bgWidth, int cardType, int cardColorType, const XTextFieldStyle& labelStyle,
        std::string value);

    /// Places the icon and the label, in design pixels.
    void setProperties(int iconShiftX, int iconShiftY, int labelShiftX, int labelShiftY);
};
