// A value plate with the animated dust bulb. It shows what a card is worth in dust.
#pragma once
#include "game/features/chests/ChestValuePlate.h"

class ChestDustIndicator : public ChestValuePlate {
public:
    ChestDustIndicator();

    /// Places the label, in design pixels.
    void setProperties(int labelShiftX, int labelShiftY) { placeLabel(labelShiftX, labelShiftY); }
};
