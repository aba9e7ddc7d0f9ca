// Shows how much dust a card is worth: the number on a bar, with a glowing bulb (the symbol of dust) as the icon.
#pragma once
#include "game/features/chests/ChestValuePlate.h"

class ChestDustIndicator : public ChestValuePlate {
public:
    ChestDustIndicator();

    /// Sets the position of the number, in design pixels. X is measured from the left end of the bar, and Y downward
    /// from its middle.
    void setProperties(int labelShiftX, int labelShiftY) { placeLabel(labelShiftX, labelShiftY); }
};
