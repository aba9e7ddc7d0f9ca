// A line in the chest popup that tells how many cards the chest can hold. It is a bar with the number and an icon of
// small cards.
#pragma once
#include "game/features/chests/ChestValuePlate.h"
#include "game/features/rewards/CardsIconView.h"

class ChestCardsGoodView : public ChestValuePlate {
public:
    /// `bgWidth` is the bar's width in stage units. `cardType` and `cardColorType` select the icon and its colour.
    /// `value` is the number or range to show, such as "2-4".
    ChestCardsGoodView(double bgWidth, CardsIconView::Type cardType, CardsIconView::ColorType cardColorType,
        const XTextFieldStyle& labelStyle, std::string value);

    /// Sets the positions of the icon and the label, in design pixels. X is measured from the left end of the bar, and
    /// Y downward from its middle.
    void setProperties(int iconShiftX, int iconShiftY, int labelShiftX, int labelShiftY);
};
