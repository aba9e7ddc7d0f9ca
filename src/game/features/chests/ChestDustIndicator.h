// Shows how much dust a card is worth: the number on a bar, with a glowing bulb (the symbol of dust) as the icon.
#pragma once
#include "game/features/chests/ChestValuePlate.h"

class ChestDustIndicator : public ChestValuePlate {
public:
    ChestDustIndicator();

    /// Moves the label with the number. The shifts are in design pixels.
    void setProperties(int labelShiftX, int labelShiftY) { placeLabel(labelShiftX, labelShiftY); }
};
