// A chest, whose lid and body jump each in its own way.
#pragma once
#include "runtime/display/Image.h"

/// Types are those of ChestData. It is drawn at the square of its base scale.
class ChestPartsView : public View {
public:
    /// The shifts move the whole picture, in units of the stage.
    explicit ChestPartsView(int chestType, double baseScale = 1, double shiftX = 0, double shiftY = 0);

    /// Again each second, until it has jumped three times.
    void jump(double delay, bool playSound = true);

private:
    Ref<Image> topImage_, bottomImage_;
    double topY_, bottomY_;
    int jumpsCount_ = 0;
};
